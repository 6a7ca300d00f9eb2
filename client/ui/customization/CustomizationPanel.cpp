/*
 * Lets the player browse inventory items by slot, preview them, equip them and choose a body type.
 * A tab selects the slot, UpdateDisplayListItems fills the list, and InitializeItem connects each
 * entry. Selecting an entry leads through OnSelected to OnSelectedShopItem, which feeds the
 * preview components. Equipping goes to the inventory controller, and the entries change their
 * look when its ItemEquipped event arrives. The body type cards work separately and read their
 * state back from the controller.
 */
#include "client/ui/customization/CustomizationPanel.h"

#include "client/ui/customization/CharacterPreview.h"
#include "client/ui/customization/UiPlayerCustomizerHelper.h"
#include "client/ui/flow/locker/LockerControllers.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/drawing/Image.h"

namespace Zanter {
namespace {

constexpr NameId ANIM_PARAM_STATE = "State";

/// Returns a controller without any data if there is no UI manager, as in the UI test scene.
UIControllerInventory& InventoryController() {
  // Created on first use and kept until the program ends, so the returned reference stays valid
  // and callers need no null check.
  static UIControllerInventory s_signedOut;
  UIControllerInventory* controller = Menu::InventoryController();
  return controller ? *controller : s_signedOut;
}

}  // namespace

// UiPlayerCustomizationItem

void UiPlayerCustomizationItem::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  // Connected before SetData starts a load, so a preset that is ready at once isn't missed.
  m_presetLoader.OnLoaded.Add(Bind<&UiPlayerCustomizationItem::OnPresetLoaded>(this));
  InventoryController().ItemEquipped.Add(Bind<&UiPlayerCustomizationItem::OnItemEquipped>(this));
}

void UiPlayerCustomizationItem::OnDestroying() {
  // The controller can outlive this entry, and its next event would otherwise call a destroyed
  // object.
  InventoryController().ItemEquipped.RemoveAllOf(this);
  m_presetLoader.Unload();
}

void UiPlayerCustomizationItem::SetData(const std::optional<Zanter::InventoryItem>& item) {
  // An empty optional throws here, so an entry must be given an item. The shop item below is a
  // reference into the stored member, not into the argument.
  m_inventoryItem = item.value();
  const ShopItem& shopItem = m_inventoryItem.m_ShopItem.value();
  m_presetLoader.Load(GetWorld(), shopItem.GetBundleId(), false);
  GetNode().SetName(shopItem.m_nameId);
  m_caption->SetText(shopItem.m_nameId);
}

void UiPlayerCustomizationItem::OnPresetLoaded() {
  const Ref<Preset> preset = m_presetLoader.Preset();
  // If the preset or its icon is missing, the thumbnail keeps the sprite it had.
  if (preset && preset->m_Icon) m_itemThumbnail->m_sprite = preset->m_Icon;
}

void UiPlayerCustomizationItem::OnItemEquipped(const Zanter::InventoryItem& equipped) {
  // The event reaches all connected entries, and each compares ids. If item 7 is equipped, entry 7
  // is marked and entries 4 and 9 are cleared, so the previous mark needs no tracking.
  equipped.m_ShopItem&& equipped.m_ShopItem->m_itemId == m_inventoryItem.m_itemId ? EquipItem() : UnequipItem();
}

void UiPlayerCustomizationItem::AnimateState(AnimatorStates state) { m_animator->Set(ANIM_PARAM_STATE, float(state)); }

void UiPlayerCustomizationItem::Describe(Schema<UiPlayerCustomizationItem>& schema) {
  using T = UiPlayerCustomizationItem;
  schema.Fields<&T::m_animator, &T::m_itemThumbnail, &T::m_caption>();
}

// UiPanelCharacterCustomizationCurrentItem

void UiPanelCharacterCustomizationCurrentItem::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  UpdateCurrentItem();
}

void UiPanelCharacterCustomizationCurrentItem::UpdateCurrentItemDisplayed(const ShopItem* item) {
  // Stores a copy, so the caller's item may go away afterwards.
  m_shopItem = item ? std::optional(*item) : std::nullopt;
  UpdateCurrentItem();
}

void UiPanelCharacterCustomizationCurrentItem::UpdateCurrentItem() {
  m_content->SetActive(bool(m_shopItem));
  // The text is left as it was when there is no item, because the content that shows it is hidden.
  if (m_shopItem) m_txtCurrentItemDisplayed->UpdateLocalization(m_shopItem->m_nameId, "");
}

void UiPanelCharacterCustomizationCurrentItem::Describe(Schema<UiPanelCharacterCustomizationCurrentItem>& schema) {
  using T = UiPanelCharacterCustomizationCurrentItem;
  schema.Fields<&T::m_txtCurrentItemDisplayed, &T::m_content>();
}

// UiPanelItemPreview

void UiPanelItemPreview::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1);
  // Selection passes through two events. The manager reports a node, OnSelected turns it into a
  // shop item, and OnSelectedShopItem hands that to the model, the camera and the caption. A null
  // item travels the same way and resets all three.
  m_LayerSelectionManager->Selected.Add(Bind<&UiPanelItemPreview::OnSelected>(this));
  OnSelectedShopItem.Add(Bind<&CharacterPreview::OnSelected>(m_characterPreview.Get()));
  OnSelectedShopItem.Add(Bind<&CharacterPreviewFocusCamera::OnSelected>(m_characterPreviewFocusCamera.Get()));
  OnSelectedShopItem.Add(
      Bind<&UiPanelCharacterCustomizationCurrentItem::OnSelected>(m_characterCustomizationCurrentItem.Get()));
}

void UiPanelItemPreview::WhenEnabled() {
  UIBehaviour::WhenEnabled();
  if (Menu::Get()) Menu::Get()->ActivateSetup(Menu::MenuSetup::PlayerCustomization);
}

void UiPanelItemPreview::Describe(Schema<UiPanelItemPreview>& schema) {
  using T = UiPanelItemPreview;
  schema.Fields<&T::m_screen, &T::m_LayerSelectionManager, &T::m_characterPreview, &T::m_characterPreviewFocusCamera,
                &T::m_characterCustomizationCurrentItem>();
}

// UiPanelPlayerCustomization

void UiPanelPlayerCustomization::OnAwake(ZanterBehaviourRegister& rbr) {
  // The base class connects the selection events first, so they are in place before the list is
  // filled.
  UiPanelItemPreview::OnAwake(rbr);
  GenerateTabs();
  // If the data isn't loaded yet, the list stays unfilled until OnDataUpdated fills it.
  if (InventoryController().IsDataLoaded()) UpdateDisplayListItems(Presets::Head);
}

void UiPanelPlayerCustomization::WhenEnabled() {
  UiPanelItemPreview::WhenEnabled();
  RegisterEvents();
}

void UiPanelPlayerCustomization::WhenDisabled() {
  UiPanelItemPreview::WhenDisabled();
  UnregisterEvents();
}

// Has to be paired with UnregisterEvents. Without the removal, a panel that was enabled twice
// would handle one click twice.
void UiPanelPlayerCustomization::RegisterEvents() {
  InventoryController().OnDataUpdated.Add(Bind<&UiPanelPlayerCustomization::OnDataUpdated>(this));
  m_btnEquip->m_clicked.Add(Bind<&UiPanelPlayerCustomization::OnBtnEquipClicked>(this));
  m_tabsDynamic->OnNewCurrentTab.Add(Bind<&UiPanelPlayerCustomization::OnNewCurrentTabEvent>(this));
}

void UiPanelPlayerCustomization::UnregisterEvents() {
  InventoryController().OnDataUpdated.RemoveAllOf(this);
  // The button and the tabs may be null here, although RegisterEvents requires them.
  if (m_btnEquip) m_btnEquip->m_clicked.RemoveAllOf(this);
  if (m_tabsDynamic) m_tabsDynamic->OnNewCurrentTab.RemoveAllOf(this);
}

void UiPanelPlayerCustomization::GenerateTabs() {
  std::vector<Ref<UiPanelTabDynamic>> tabs;
  // The tabs keep the order of m_tabsPresets. Its first entry should be the one for Presets::Head,
  // because that slot is listed whenever the tabs are generated anew.
  for (const TabsPresets& entry : m_tabsPresets) tabs.push_back(entry.tab);
  m_tabsDynamic->Initialize(std::move(tabs));
}

void UiPanelPlayerCustomization::OnDataUpdated() {
  GenerateTabs();  // resets the title to the first tab, because the list below also shows the first tab again
  UpdateDisplayListItems(Presets::Head);
}

void UiPanelPlayerCustomization::OnNewCurrentTabEvent(Ref<UiPanelTabDynamic> tab) {
  // The result of the search is used without a test for the end, so the tab must come from
  // m_tabsPresets. GenerateTabs passes on exactly those.
  UpdateDisplayListItems(std::ranges::find(m_tabsPresets, tab, &TabsPresets::tab)->preset);
  m_screen->SelectFirstSelectable();
}

void UiPanelPlayerCustomization::UpdateDisplayListItems(Presets slot) {
  // Forgets the widget of the previous list. If no item of the new slot is equipped, it stays
  // null.
  m_screen->SetFirstSelectableSelected(nullptr);
  // Must be set before SetData, because InitializeItem compares the entries with it.
  m_currentPresetTypeEquippedBundleId = InventoryController().GetEquipedBundleId(slot);
  const std::vector<InventoryItem> items = InventoryController().GetPresetsInventoryItems(slot);
  m_customizationItemsContainer->SetData({items.begin(), items.end()},
                                         Bind<&UiPanelPlayerCustomization::InitializeItem>(this));
}

void UiPanelPlayerCustomization::InitializeItem(Ref<UiPlayerCustomizationItem> entry) {
  m_LayerSelectionManager->AddLayerSelection(*entry);
  // Submitting an entry equips the selected item, not necessarily this one, so it relies on the
  // selection having moved here first.
  entry->Submitted.Add(Bind<&UiPanelPlayerCustomization::OnBtnEquipClicked>(this));
  // Reads the entry's item, so SetData must already have run on it. Entries that aren't equipped
  // need nothing further.
  if (entry->InventoryItem().m_ShopItem->GetBundleId() != m_currentPresetTypeEquippedBundleId) return;
  m_screen->SetFirstSelectableSelected(entry->GetNode().Find<Widget>());
  // Marks the entry directly, since no ItemEquipped event is raised for something that was
  // equipped earlier.
  entry->EquipItem();
}

void UiPanelPlayerCustomization::OnSelected(Ref<Node> selected) {
  // A node without an item component gives null, just like no node, and clears the preview.
  m_selectedInventoryItem = selected ? selected->Find<UiPlayerCustomizationItem>() : nullptr;
  // The pointer leads into the entry's own item. Listeners that need it later have to copy it, as
  // UpdateCurrentItemDisplayed does.
  OnSelectedShopItem.Raise(m_selectedInventoryItem ? &*m_selectedInventoryItem->InventoryItem().m_ShopItem : nullptr);
}

void UiPanelPlayerCustomization::OnBtnEquipClicked() {
  if (m_selectedInventoryItem) EquipItem(m_selectedInventoryItem->InventoryItem());
}

void UiPanelPlayerCustomization::EquipItem(const InventoryItem& item) {
  (void)InventoryController().UpdateCustomizationPresetType(item);  // fails only if the player isn't signed in
}

void UiPanelPlayerCustomization::TabsPresets::Describe(Schema<TabsPresets>& schema) {
  schema.Fields<&TabsPresets::preset, &TabsPresets::tab>();
}

void UiPanelPlayerCustomization::Describe(Schema<UiPanelPlayerCustomization>& schema) {
  using T = UiPanelPlayerCustomization;
  schema.Fields<&T::m_tabsPresets, &T::m_tabsDynamic, &T::m_customizationItemsContainer, &T::m_btnEquip>();
}

// Body types

void UiPlayerCharacterSetupItem::SetState(AnimatorStates state) {
  m_isSelected = state == AnimatorStates::Equipped;
  m_animator->Set(ANIM_PARAM_STATE, float(state));
}

void UiPlayerCharacterSetupItem::Describe(Schema<UiPlayerCharacterSetupItem>& schema) {
  schema.Fields<&UiPlayerCharacterSetupItem::m_animator, &UiPlayerCharacterSetupItem::m_bodyType>();
}

void UiPanelBodyTypes::OnStart() {
  for (const auto& card : GetNode().FindAll<UiPlayerCharacterSetupItem>()) {
    m_LayerSelectionManager->AddLayerSelection(*card);
    // The card is captured by value, because the loop variable is gone by the time of the click.
    card->GetNode().Find<Button>()->m_clicked.Add(Bind(this, [this, card] { Choose(card->BodyType()); }));
  }
  MarkCurrent();
}

void UiPanelBodyTypes::Choose(BodyType type) {
  // The choice is stored first. If that fails, the model and the marks stay as they were and still
  // agree with the stored type.
  if (InventoryController().UpdatePhysicalAspect({type}).IsFailed()) return;
  if (Menu::Get()) Menu::Get()->PlayerCustomizer()->ChangeBodyType(type);
  MarkCurrent();
}

void UiPanelBodyTypes::MarkCurrent() {
  // Reads the stored type instead of taking it as a parameter, so the same function serves the
  // start and a later choice.
  const BodyType current = InventoryController().GetPhysicalAspect().m_BodyType;
  for (const auto& card : GetNode().FindAll<UiPlayerCharacterSetupItem>())
    card->BodyType() == current ? card->ItemEquipped() : card->ItemAvailable();
}

void UiPanelBodyTypes::Describe(Schema<UiPanelBodyTypes>& schema) {
  schema.Fields<&UiPanelBodyTypes::m_LayerSelectionManager>();
}

}  // namespace Zanter
