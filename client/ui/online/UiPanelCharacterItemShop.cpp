#include "client/ui/online/UiPanelCharacterItemShop.h"

#include "client/ui/flow/locker/LockerControllers.h"
#include "client/ui/flow/manager/MenuAccess.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/widgets/DynamicObject.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {
namespace {

UIControllerCharacterShop* ShopController() { return FindUiController<UIControllerCharacterShop>(); }

}  // namespace

void CharacterItemShopDynamicAButtonText::OnSelected(const ShopItem* item) {
  m_dynamicObject->SetOption(int(item ? States::Buy : States::Customize));
}

void CharacterItemShopDynamicAButtonText::Describe(Schema<CharacterItemShopDynamicAButtonText>& schema) {
  schema.Fields<&CharacterItemShopDynamicAButtonText::m_dynamicObject>();
}

void UiPanelCharacterItemShop::OnAwake(ZanterBehaviourRegister& rbr) {
  m_LayerSelectionManager->AddLayerSelection(*m_customizationBtn);
  UiPanelItemPreview::OnAwake(rbr);
  OnSelectedShopItem.Add(
      Bind<&CharacterItemShopDynamicAButtonText::OnSelected>(m_characterItemShopDynamicAButtonText.Get()));
  if (ShopController() && ShopController()->IsDataLoaded()) UpdateShopItems();
}

void UiPanelCharacterItemShop::WhenEnabled() {
  UiPanelItemPreview::WhenEnabled();
  MenuFlow::DisplayOverlayTopBar(true);
  RegisterEvents();
}

void UiPanelCharacterItemShop::WhenDisabled() {
  UiPanelItemPreview::WhenDisabled();
  UnregisterEvents();
}

void UiPanelCharacterItemShop::RegisterEvents() {
  if (UIControllerCharacterShop* shop = ShopController())
    shop->OnDataUpdated.Add(Bind<&UiPanelCharacterItemShop::UpdateShopItems>(this));
  m_customizationBtn->m_clicked.Add(Bind<&UiPanelCharacterItemShop::BtnCustomize_OnClick>(this));
  m_purchaseBtn->m_clicked.Add(Bind<&UiPanelCharacterItemShop::BtnPurchase_OnClick>(this));
  m_LayerSelectionManager->SetEnabled(true);
}

void UiPanelCharacterItemShop::UnregisterEvents() {
  if (UIControllerCharacterShop* shop = ShopController()) shop->OnDataUpdated.RemoveAllOf(this);
  for (const Ref<ZanterButton>& button : {m_customizationBtn, m_purchaseBtn}) {
    if (button) button->m_clicked.RemoveAllOf(this);
  }
  if (m_LayerSelectionManager) m_LayerSelectionManager->SetEnabled(false);
}

void UiPanelCharacterItemShop::ShowOffers(const UiShopOfferContainer::Offers& offers) {
  const auto add = Bind(this, [this](Ref<UiShopOffer> card) { m_LayerSelectionManager->AddLayerSelection(*card); });
  for (const Ref<UiShopOfferContainer>& container : m_itemContainers) container->SetData(offers, add);
  m_dailyOffersCountdownTextComponent->SetText("");
}

void UiPanelCharacterItemShop::OnSelected(Ref<Node> selected) {
  m_selectedUiShopOffer = selected ? selected->Find<UiShopOffer>() : nullptr;
  OnSelectedShopItem.Raise(m_selectedUiShopOffer ? m_selectedUiShopOffer->MainShopItem() : nullptr);
}

void UiPanelCharacterItemShop::BtnCustomize_OnClick() { TryGoToScreen(ScreenType::PlayerCustomization); }

void UiPanelCharacterItemShop::BtnPurchase_OnClick() {
  if (!m_selectedUiShopOffer || m_selectedUiShopOffer->IsOwned) return;
  UnregisterEvents();
  m_screen->SetFirstSelectableSelected(m_selectedUiShopOffer->GetNode().Find<Widget>());
  // Both callbacks are needed, because the back input may call either of them or both.
  ScreenManager::Get()->ShowPopupGeneric(
      m_selectedUiShopOffer->CanPurchase ? m_purchaseConfirmationPopup : m_cantPurchasePopup,
      Bind(this, [this](bool) { TakeClicksAgain(); }), Bind(this, [this] { TakeClicksAgain(); }));
}

void UiPanelCharacterItemShop::TakeClicksAgain() {
  UnregisterEvents();
  RegisterEvents();
}

void UiPanelCharacterItemShop::Describe(Schema<UiPanelCharacterItemShop>& schema) {
  using T = UiPanelCharacterItemShop;
  schema.Fields<&T::m_dailyOffersCountdownTextComponent, &T::m_customizationBtn, &T::m_purchaseBtn,
                &T::m_purchaseConfirmationPopup, &T::m_cantPurchasePopup, &T::m_itemContainers,
                &T::m_characterItemShopDynamicAButtonText>();
}

}  // namespace Zanter
