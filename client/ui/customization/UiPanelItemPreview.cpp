/*
 * Connects the selection in an item list to the preview. A selected node goes to OnSelected, which
 * a derived panel implements, and OnSelectedShopItem carries a shop item on to the skater, the
 * camera and the name display. Enabling the panel activates the PlayerCustomization setup if there
 * is a menu.
 */
#include "client/ui/customization/UiPanelItemPreview.h"

#include "client/ui/customization/CharacterPreview.h"
#include "client/ui/flow/locker/Menu.h"

namespace Zanter {

void UiPanelCharacterCustomizationCurrentItem::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  // Nothing is selected yet at this point, so this hides the content until the first item arrives.
  UpdateCurrentItem();
}

void UiPanelCharacterCustomizationCurrentItem::UpdateCurrentItemDisplayed(const ShopItem* item) {
  // Keeps a copy, so the caller's item needn't outlive the call.
  m_shopItem = item ? std::optional(*item) : std::nullopt;
  UpdateCurrentItem();
}

void UiPanelCharacterCustomizationCurrentItem::UpdateCurrentItem() {
  m_content->SetActive(bool(m_shopItem));
  if (m_shopItem) m_txtCurrentItemDisplayed->UpdateLocalization(m_shopItem->m_nameId, "");
}

void UiPanelCharacterCustomizationCurrentItem::Describe(Schema<UiPanelCharacterCustomizationCurrentItem>& schema) {
  using T = UiPanelCharacterCustomizationCurrentItem;
  schema.Fields<&T::m_txtCurrentItemDisplayed, &T::m_content>();
}

void UiPanelItemPreview::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1);
  // OnSelected is virtual, so this one connection reaches the override of whichever panel derives
  // from this class.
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

}  // namespace Zanter
