#include "client/ui/online/ShopWidgets.h"

#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/locker/LockerControllers.h"
#include "client/ui/flow/manager/MenuAccess.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/widgets/DisplayWidgets.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/drawing/Image.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {
namespace {

UIControllerCharacterShop* ShopController() { return FindUiController<UIControllerCharacterShop>(); }

const ShopItem* MainShopItemOf(const ShopOffer& offer) {
  const ShopOffer::ItemRef* main = offer.MainItem();
  return main && main->m_ShopItem ? &*main->m_ShopItem : nullptr;
}

}  // namespace

// Prices

void UiPrice::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  if (!m_hasPrice) Reset();  // an inactive node wakes when it receives its price, which must not be reset
}

void UiPrice::SetData(const std::any& data) {
  const auto* price = std::any_cast<ShopOffer::ItemRef>(&data);
  m_hasPrice = price;
  if (!price) return Reset();
  GetNode().SetActive(true);
  m_textComponent->SetText(std::to_string(-int64_t(price->m_quantity)));
}

void UiPrice::Describe(Schema<UiPrice>& schema) { schema.Fields<&UiPrice::m_textComponent>(); }

void UiOfferPrice::SetData(const std::any& data) {
  UiPrice::SetData(data);
  if (data.type() != typeid(ShopOffer::ItemRef)) m_previousPrice->Reset();
}

void UiOfferPrice::Describe(Schema<UiOfferPrice>& schema) { schema.Fields<&UiOfferPrice::m_previousPrice>(); }

// UiShopOffer

void UiShopOffer::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1);
  m_presetLoader.OnLoaded.Add(Bind<&UiShopOffer::OnPresetLoaded>(this));
}

const ShopItem* UiShopOffer::MainShopItem() const { return MainShopItemOf(m_shopOffer); }

void UiShopOffer::SetData(const std::optional<Zanter::ShopOffer>& offer) {
  m_shopOffer = offer.value();
  GetNode().SetName(BundleId());
  m_presetLoader.Load(GetWorld(), BundleId(), false);
  m_itemImageComponent->m_sprite = m_defaultImg;
  const bool isLong = GetWorld().GetRandom().Float() > 0.5f;  // random, to test the layout with a long and a short text
  m_descriptionTextComponent->SetText(m_shopOffer.m_nameId + (isLong ? " now has a longer description!" : ""));
  ShowPrices();
  UpdateData();
}

void UiShopOffer::ShowPrices() {
  std::vector<std::any> prices;
  for (const Zanter::ShopOffer::ItemRef& entry : m_shopOffer.m_items) {
    if (entry.m_quantity < 0) prices.emplace_back(entry);
  }
  prices.resize(2);
  m_priceItem1->SetData(prices[0]);
  m_priceItem2->SetData(prices[1]);
}

void UiShopOffer::UpdateData() {
  constexpr NameId StateParameter = "State";
  IsOwned = CanPurchase = false;
  if (m_animator) m_animator->Set(StateParameter, float(AnimatorStates::NotAvailable));
}

void UiShopOffer::OnPresetLoaded() {
  if (Preset() && Preset()->m_Icon) m_itemImageComponent->m_sprite = Preset()->m_Icon;
}

void UiShopOffer::Describe(Schema<UiShopOffer>& schema) {
  using T = UiShopOffer;
  schema.Fields<&T::m_defaultImg, &T::m_descriptionTextComponent, &T::m_itemImageComponent, &T::m_priceItem1,
                &T::m_priceItem2>();
  schema.Optional<&T::m_animator, &T::m_countDownTextComponent>();
}

// Lists of offers

void RangeFilteredUiShopOfferContainer::SetData(const Offers& list, const Initializer& initialize) {
  const int first = std::clamp(m_index, 0, int(list.size())), rest = int(list.size()) - first;
  const auto begin = list.begin() + first;
  UiShopOfferContainer::SetData({begin, begin + (m_count > 0 ? std::min(m_count, rest) : rest)}, initialize);
}

void RangeFilteredUiShopOfferContainer::Describe(Schema<RangeFilteredUiShopOfferContainer>& schema) {
  schema.Fields<&RangeFilteredUiShopOfferContainer::m_index, &RangeFilteredUiShopOfferContainer::m_count>();
}

void MultipliedRangeFilteredUiShopOfferContainer::SetData(const Offers& list, const Initializer& initialize) {
  Offers multipliedList;
  for (int i = 0; i < m_multiplier; ++i) multipliedList.insert(multipliedList.end(), list.begin(), list.end());
  RangeFilteredUiShopOfferContainer::SetData(multipliedList, initialize);
}

void MultipliedRangeFilteredUiShopOfferContainer::Describe(
    Schema<MultipliedRangeFilteredUiShopOfferContainer>& schema) {
  schema.Fields<&MultipliedRangeFilteredUiShopOfferContainer::m_multiplier>();
}

// CharacterItemShopDynamicAButtonText

void CharacterItemShopDynamicAButtonText::OnSelected(const ShopItem* item) {
  m_dynamicObject->SetOption(int(item ? States::Buy : States::Customize));
}

void CharacterItemShopDynamicAButtonText::Describe(Schema<CharacterItemShopDynamicAButtonText>& schema) {
  schema.Fields<&CharacterItemShopDynamicAButtonText::m_dynamicObject>();
}

// UiPanelCharacterItemShop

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

UiShopOfferContainer::Offers UiPanelCharacterItemShop::GetShopOffers(std::vector<ShopOffer> all) {
  std::erase_if(all, [](const ShopOffer& offer) {
    return !MainShopItemOf(offer) || MainShopItemOf(offer)->m_ShopItemType != ShopItemType::Preset;
  });
  std::ranges::stable_sort(all, std::greater(), [](const ShopOffer& o) { return MainShopItemOf(o)->m_ShopItemRarity; });
  return {all.begin(), all.end()};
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
