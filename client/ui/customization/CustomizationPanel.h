#pragma once
#include "client/ui/widgets/ItemLists.h"
#include "client/ui/widgets/Tabs.h"
#include "shared/customization/PresetLoader.h"
#include "shared/online/Shop.h"

#include <map>

namespace Zanter {

class CharacterPreview;
class CharacterPreviewFocusCamera;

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

  /// Raised when the player confirms the card with a key or a pad button.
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

/// Shows the name of the selected item. Hidden if nothing is selected.
class UiPanelCharacterCustomizationCurrentItem : public UIBehaviour, public ILayerSelectionListener<const ShopItem*> {
public:
  void OnSelected(const ShopItem* item) override { UpdateCurrentItemDisplayed(item); }
  void UpdateCurrentItemDisplayed(const ShopItem* item);
  void UpdateCurrentItem();
  static void Describe(Schema<UiPanelCharacterCustomizationCurrentItem>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;

  Ref<LocalizedUIText> m_txtCurrentItemDisplayed;
  Ref<Node> m_content;
  std::optional<ShopItem> m_shopItem;
};

/// Base class of the wardrobe and the shop. Dresses the skater with the selected item, points the camera at it, and
/// shows its name.
class UiPanelItemPreview : public UIBehaviour, public ILayerSelectionListener<Ref<Node>> {
public:
  /// The argument is null if the selected node isn't an item.
  Event<const ShopItem*> OnSelectedShopItem;
  static void Describe(Schema<UiPanelItemPreview>& schema);

protected:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void WhenEnabled() override;

  Ref<BaseScreen> m_screen;
  Ref<LayerSelectionManager> m_LayerSelectionManager;

private:
  Ref<CharacterPreview> m_characterPreview;
  Ref<CharacterPreviewFocusCamera> m_characterPreviewFocusCamera;
  Ref<UiPanelCharacterCustomizationCurrentItem> m_characterCustomizationCurrentItem;
};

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
  void GenerateTabs();
  void UpdateDisplayListItems(Presets slot);
  void InitializeItem(Ref<UiPlayerCustomizationItem> entry);
  void OnDataUpdated();
  void OnNewCurrentTabEvent(Ref<UiPanelTabDynamic> tab);
  void OnBtnEquipClicked();

  std::vector<TabsPresets> m_tabsPresets;
  Ref<UITabsDynamic> m_tabsDynamic;
  Ref<UiInventoryItemContainer> m_customizationItemsContainer;
  Ref<ZanterButton> m_btnEquip;
  Ref<UiPlayerCustomizationItem> m_selectedInventoryItem;
  std::string m_currentPresetTypeEquippedBundleId;
};

/// Card of a body type.
class UiPlayerCharacterSetupItem : public UIBehaviour {
public:
  enum class AnimatorStates : int32_t { None, Available, Equipped };

  void Initialize(Zanter::BodyType bodyType) { m_bodyType = bodyType; }
  void ItemAvailable() { SetState(AnimatorStates::Available); }
  void ItemEquipped() { SetState(AnimatorStates::Equipped); }
  Zanter::BodyType BodyType() const { return m_bodyType; }
  bool IsAlreadyEquipped() const { return m_isSelected; }
  static void Describe(Schema<UiPlayerCharacterSetupItem>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000); }
  void SetState(AnimatorStates state);

  Ref<Animator> m_animator;
  Zanter::BodyType m_bodyType = BodyType::AverageFemale;
  bool m_isSelected = false;
};

/// Gives the player the body type whose card they click. The cards are children of its node.
class UiPanelBodyTypes : public UIBehaviour {
public:
  static void Describe(Schema<UiPanelBodyTypes>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnStart() override;
  void Choose(BodyType type);
  void MarkCurrent();

  Ref<LayerSelectionManager> m_LayerSelectionManager;
};

}  // namespace Zanter
