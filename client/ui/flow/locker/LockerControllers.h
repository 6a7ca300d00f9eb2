#pragma once
#include "base/results/ZanterResult.h"
#include "client/ui/flow/manager/BaseUIController.h"
#include "engine/content/Asset.h"
#include "engine/event/Event.h"
#include "shared/online/Shop.h"

namespace Zanter {

class OnlineModule;

/// What every player owns. The services keep what he wears, but no inventory.
class LocalInventory : public Asset {
public:
  static constexpr std::string_view AssetPath = "Cosmetics/Inventory";

  struct Entry {
    std::string m_itemId, m_bundleId;
    Presets m_slot = Presets::Head;
    int32_t m_nameLocId = -1;

    /// With its name in the present language.
    InventoryItem ToItem() const;
    static void Describe(Schema<Entry>& schema);
  };

  std::vector<Entry> m_items;
  static void Describe(Schema<LocalInventory>& schema);
};

/// What the player owns and wears. Changes show at once, and last from ApplyCustomizationChanges on. While nobody is
/// signed in he wears nothing, and changes fail.
class UIControllerInventory : public BaseUIController {
public:
  Event<> OnDataUpdated;
  Event<const InventoryItem&> ItemEquipped;

  bool IsDataLoaded() const;
  void FireDataUpdated();

  std::string GetCustomizationPresetBundleId(Presets slot) const;
  /// Empty for a slot that lies beneath an outfit.
  std::string GetEquipedBundleId(Presets slot) const;
  std::vector<InventoryItem> GetPresetsInventoryItems(Presets slot) const;
  PlayerPhysicalAspect GetPhysicalAspect() const;

  ZanterResult UpdateCustomizationPresetType(const InventoryItem& item);
  ZanterResult UpdatePhysicalAspect(const PlayerPhysicalAspect& aspect);
  /// Custo_No_Changes when there is nothing to save.
  ZanterResult ApplyCustomizationChanges();

protected:
  void RegisterEvents() override;
  void UnregisterEvents() override;

private:
  void OnPlayerModuleRunningChanged(OnlineModule& module, bool running);
};

/// The services have no store, so its offers never load.
class UIControllerCharacterShop : public BaseUIController {
public:
  Event<> OnDataUpdated;
  bool IsDataLoaded() const { return false; }
  void FireDataUpdated() {}
};

/// The services have no sponsors either.
class UIControllerSponsor : public BaseUIController {
public:
  Event<> OnDataUpdated;
  bool IsDataLoaded() const { return false; }
  void FireDataUpdated() { OnDataUpdated.Raise(); }
};

}  // namespace Zanter
