#include "client/ui/customization/UiPanelPlayerCustomization.h"

#include "client/ui/flow/locker/LockerControllers.h"
#include "client/ui/flow/locker/Menu.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/drawing/Image.h"

namespace Zanter {

void UiPlayerCustomizationItem::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  m_presetLoader.OnLoaded.Add(Bind<&UiPlayerCustomizationItem::OnPresetLoaded>(this));
  Menu::InventoryOrEmpty().ItemEquipped.Add(Bind<&UiPlayerCustomizationItem::OnItemEquipped>(this));
}

void UiPlayerCustomizationItem::OnDestroying() {
  Menu::InventoryOrEmpty().ItemEquipped.RemoveAllOf(this);
  m_presetLoader.Unload();
}

void UiPlayerCustomizationItem::SetData(const std::optional<Zanter::InventoryItem>& item) {
  m_inventoryItem = item.value();
  const ShopItem& shopItem = m_inventoryItem.m_ShopItem.value();
  m_presetLoader.Load(GetWorld(), shopItem.GetBundleId(), false);
  GetNode().SetName(shopItem.m_nameId);
  m_caption->SetText(shopItem.m_nameId);
}

void UiPlayerCustomizationItem::OnPresetLoaded() {
  const Ref<Preset> preset = m_presetLoader.Preset();
  if (preset && preset->m_Icon) m_itemThumbnail->m_sprite = preset->m_Icon;
}

void UiPlayerCustomizationItem::OnItemEquipped(const Zanter::InventoryItem& equipped) {
  equipped.m_ShopItem&& equipped.m_ShopItem->m_itemId == m_inventoryItem.m_itemId ? EquipItem() : UnequipItem();
}

void UiPlayerCustomizationItem::AnimateState(AnimatorStates state) { m_animator->Set("State", float(state)); }

void UiPlayerCustomizationItem::Describe(Schema<UiPlayerCustomizationItem>& schema) {
  using T = UiPlayerCustomizationItem;
  schema.Fields<&T::m_animator, &T::m_itemThumbnail, &T::m_caption>();
}

void UiPanelPlayerCustomization::OnAwake(ZanterBehaviourRegister& rbr) {
  UiPanelItemPreview::OnAwake(rbr);
  OnDataUpdated();
}

void UiPanelPlayerCustomization::WhenEnabled() {
  UiPanelItemPreview::WhenEnabled();
  RegisterEvents();
}

void UiPanelPlayerCustomization::WhenDisabled() {
  UiPanelItemPreview::WhenDisabled();
  UnregisterEvents();
}

void UiPanelPlayerCustomization::RegisterEvents() {
  Menu::InventoryOrEmpty().OnDataUpdated.Add(Bind<&UiPanelPlayerCustomization::OnDataUpdated>(this));
  m_btnEquip->m_clicked.Add(Bind<&UiPanelPlayerCustomization::OnBtnEquipClicked>(this));
  m_tabsDynamic->OnNewCurrentTab.Add(Bind<&UiPanelPlayerCustomization::OnNewCurrentTabEvent>(this));
}

void UiPanelPlayerCustomization::UnregisterEvents() {
  Menu::InventoryOrEmpty().OnDataUpdated.RemoveAllOf(this);
  if (m_btnEquip) m_btnEquip->m_clicked.RemoveAllOf(this);
  if (m_tabsDynamic) m_tabsDynamic->OnNewCurrentTab.RemoveAllOf(this);
}

void UiPanelPlayerCustomization::GenerateTabs(Presets current) {
  std::vector<Ref<UiPanelTabDynamic>> tabs;
  for (const TabsPresets& entry : m_tabsPresets) tabs.push_back(entry.tab);
  const auto found = std::ranges::find(m_tabsPresets, current, &TabsPresets::preset);
  m_tabsDynamic->Initialize(std::move(tabs), int(found - m_tabsPresets.begin()));
}

/// Opens the first tab, or the outfits if the player wears one: the other tabs would show them in different clothes.
void UiPanelPlayerCustomization::OnDataUpdated() {
  const bool wearsOutfit = !Menu::InventoryOrEmpty().GetEquipedBundleId(Presets::Full).empty();
  const Presets slot = wearsOutfit ? Presets::Full : Presets::Head;
  GenerateTabs(slot);
  if (Menu::InventoryOrEmpty().IsDataLoaded()) UpdateDisplayListItems(slot);
}

void UiPanelPlayerCustomization::OnNewCurrentTabEvent(Ref<UiPanelTabDynamic> tab) {
  UpdateDisplayListItems(std::ranges::find(m_tabsPresets, tab, &TabsPresets::tab)->preset);
  m_screen->SelectFirstSelectable();
}

void UiPanelPlayerCustomization::UpdateDisplayListItems(Presets slot) {
  m_screen->SetFirstSelectableSelected(nullptr);
  m_currentPresetTypeEquippedBundleId = Menu::InventoryOrEmpty().GetEquipedBundleId(slot);
  const std::vector<InventoryItem> items = Menu::InventoryOrEmpty().GetPresetsInventoryItems(slot);
  m_customizationItemsContainer->SetData({items.begin(), items.end()},
                                         Bind<&UiPanelPlayerCustomization::InitializeItem>(this));
}

void UiPanelPlayerCustomization::InitializeItem(Ref<UiPlayerCustomizationItem> entry) {
  m_LayerSelectionManager->AddLayerSelection(*entry);
  entry->Submitted.Add(Bind<&UiPanelPlayerCustomization::OnBtnEquipClicked>(this));
  if (entry->InventoryItem().m_ShopItem->GetBundleId() != m_currentPresetTypeEquippedBundleId) return;
  m_screen->SetFirstSelectableSelected(entry->GetNode().Find<Widget>());
  entry->EquipItem();
}

void UiPanelPlayerCustomization::OnSelected(Ref<Node> selected) {
  m_selectedInventoryItem = selected ? selected->Find<UiPlayerCustomizationItem>() : nullptr;
  OnSelectedShopItem.Raise(m_selectedInventoryItem ? &*m_selectedInventoryItem->InventoryItem().m_ShopItem : nullptr);
  ShowEquipButton();
}

void UiPanelPlayerCustomization::OnBtnEquipClicked() {
  if (m_selectedInventoryItem) EquipItem(m_selectedInventoryItem->InventoryItem());
  ShowEquipButton();
}

void UiPanelPlayerCustomization::ShowEquipButton() {
  const ShopItem* item = m_selectedInventoryItem ? &*m_selectedInventoryItem->InventoryItem().m_ShopItem : nullptr;
  const bool isWorn = item && item->GetBundleId() == Menu::InventoryOrEmpty().GetEquipedBundleId(item->m_PresetType);
  m_btnEquip->GetNode().SetActive(item && !isWorn);
  m_chooseHint->m_opacity = isWorn ? 0 : 1;  // the other hints stay where they are
}

void UiPanelPlayerCustomization::EquipItem(const InventoryItem& item) {
  (void)Menu::InventoryOrEmpty().UpdateCustomizationPresetType(item);  // fails only if the player isn't signed in
  (void)Menu::InventoryOrEmpty().ApplyCustomizationChanges();  // saves the choice even if the game is closed here
}

void UiPanelPlayerCustomization::TabsPresets::Describe(Schema<TabsPresets>& schema) {
  schema.Fields<&TabsPresets::preset, &TabsPresets::tab>();
}

void UiPanelPlayerCustomization::Describe(Schema<UiPanelPlayerCustomization>& schema) {
  using T = UiPanelPlayerCustomization;
  schema.Fields<&T::m_tabsPresets, &T::m_tabsDynamic, &T::m_customizationItemsContainer, &T::m_btnEquip,
                &T::m_chooseHint>();
}

}  // namespace Zanter
