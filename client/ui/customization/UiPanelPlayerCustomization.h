#pragma once
#include "client/ui/customization/UiPanelItemPreview.h"
#include "client/ui/widgets/ItemLists.h"
#include "client/ui/widgets/UITabsDynamic.h"
#include "shared/customization/PresetLoader.h"
#include "shared/online/Shop.h"

namespace Engine {
class Animator;
class Group;
}  // namespace Engine

namespace Zanter {

/// Card of an item that the player owns.
class UiPlayerCustomizationItem : public UIBehaviour, public IUiItem<std::optional<InventoryItem>>, public ISubmit {
public:
  enum class AnimatorStates : int32_t { None, Equipped };

  /// The item's ShopItem must be loaded already.
  void SetData(const std::optional<Zanter::InventoryItem>& item) override;
  const Zanter::InventoryItem& InventoryItem() const { return m_inventoryItem; }

  // These three change only the mark on the card.
  void EquipItem() { AnimateState(AnimatorStates::Equipped); }
  void UnequipItem() { AnimateState(AnimatorStates::None); }
  void AnimateState(AnimatorStates state);

  /// Raised when the player confirms the card with a key or a gamepad button.
  Event<> Submitted;
  static void Describe(Schema<UiPlayerCustomizationItem>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void WhenSubmitted() override { Submitted.Raise(); }
  void OnPresetLoaded();
  void OnItemEquipped(const Zanter::InventoryItem& equipped);

  Ref<Animator> m_animator;
  Ref<Image> m_itemThumbnail;
  Ref<Label> m_caption;
  Zanter::InventoryItem m_inventoryItem;
  PresetLoader m_presetLoader;
};

class UiInventoryItemContainer : public UiItemContainer<UiPlayerCustomizationItem, std::optional<InventoryItem>> {};

/// The wardrobe, with a tab for each slot that lists the player's items for that slot. It fills the list when it wakes,
/// so it must come after all nodes that it refers to.
class UiPanelPlayerCustomization : public UiPanelItemPreview {
public:
  void OnSelected(Ref<Node> selected) override;
  void ChangeCurrentTab(Presets slot) { UpdateDisplayListItems(slot); }
  void EquipItem(const InventoryItem& item);
  static void Describe(Schema<UiPanelPlayerCustomization>& schema);

private:
  struct TabsPresets {
    Presets preset = Presets::Head;
    Ref<UiPanelTabDynamic> tab;
    static void Describe(Schema<TabsPresets>& schema);
  };

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void WhenEnabled() override;
  void WhenDisabled() override;
  void RegisterEvents();
  void UnregisterEvents();
  void GenerateTabs(Presets current);
  void UpdateDisplayListItems(Presets slot);
  void InitializeItem(Ref<UiPlayerCustomizationItem> entry);
  void OnDataUpdated();
  void OnNewCurrentTabEvent(Ref<UiPanelTabDynamic> tab);
  void OnBtnEquipClicked();
  /// Shows the button, and the hint to confirm, unless the selected item is worn already.
  void ShowEquipButton();

  std::vector<TabsPresets> m_tabsPresets;
  Ref<UITabsDynamic> m_tabsDynamic;
  Ref<UiInventoryItemContainer> m_customizationItemsContainer;
  Ref<ZanterButton> m_btnEquip;
  Ref<Group> m_chooseHint;
  Ref<UiPlayerCustomizationItem> m_selectedInventoryItem;
  std::string m_currentPresetTypeEquippedBundleId;
};

}  // namespace Zanter
