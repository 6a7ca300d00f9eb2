#pragma once
#include "base/results/ZanterResult.h"
#include "client/ui/flow/manager/BaseUIController.h"
#include "engine/content/Asset.h"
#include "engine/event/Event.h"
#include "shared/online/Shop.h"

namespace Zanter {

class OnlineModule;

/// List of the items that every player owns. The services store which items a player wears, but have no inventory.
class LocalInventory : public Asset {
public:
  static constexpr std::string_view AssetPath = "Cosmetics/Inventory";

  struct Entry {
    std::string m_itemId, m_bundleId;
    Presets m_slot = Presets::Head;
    int32_t m_nameLocId = -1;

    /// Returns the item with its name in the current language.
    InventoryItem ToItem() const;
    static void Describe(Schema<Entry>& schema);
  };

  std::vector<Entry> m_items;
  static void Describe(Schema<LocalInventory>& schema);
};

/// Manages the items that the player owns and wears. Changes are visible immediately, but are stored only by
/// ApplyCustomizationChanges. While no player is signed in, no items are equipped and changes fail.
class UIControllerInventory : public BaseUIController {
public:
  Event<> OnDataUpdated;
  Event<const InventoryItem&> ItemEquipped;

  bool IsDataLoaded() const;
  void FireDataUpdated();

  std::string GetCustomizationPresetBundleId(Presets slot) const;
  /// Returns an empty id for slots that are covered by the equipped outfit.
  std::string GetEquipedBundleId(Presets slot) const;
  std::vector<InventoryItem> GetPresetsInventoryItems(Presets slot) const;
  PlayerPhysicalAspect GetPhysicalAspect() const;

  ZanterResult UpdateCustomizationPresetType(const InventoryItem& item);
  ZanterResult UpdatePhysicalAspect(const PlayerPhysicalAspect& aspect);
  /// Returns Custo_No_Changes if there is nothing to save.
  ZanterResult ApplyCustomizationChanges();

protected:
  void RegisterEvents() override;
  void UnregisterEvents() override;

private:
  void OnPlayerModuleRunningChanged(OnlineModule& module, bool running);
};

/// Provides the shop's offers. The services have no store, so none are ever loaded.
class UIControllerCharacterShop : public BaseUIController {
public:
  Event<> OnDataUpdated;
  bool IsDataLoaded() const { return false; }
  void FireDataUpdated() {}
};

/// Provides the sponsors. The services have none.
class UIControllerSponsor : public BaseUIController {
public:
  Event<> OnDataUpdated;
  bool IsDataLoaded() const { return false; }
  void FireDataUpdated() { OnDataUpdated.Raise(); }
};

}  // namespace Zanter
