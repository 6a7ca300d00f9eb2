#include "client/ui/online/UiShopOffer.h"

#include "client/ui/online/UiPanelCharacterItemShop.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/drawing/Image.h"

namespace Zanter {
namespace {

const ShopItem* MainShopItemOf(const ShopOffer& offer) {
  const ShopOffer::ItemRef* main = offer.MainItem();
  return main && main->m_ShopItem ? &*main->m_ShopItem : nullptr;
}

}  // namespace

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

UiShopOfferContainer::Offers UiPanelCharacterItemShop::GetShopOffers(std::vector<ShopOffer> all) {
  std::erase_if(all, [](const ShopOffer& offer) {
    return !MainShopItemOf(offer) || MainShopItemOf(offer)->m_ShopItemType != ShopItemType::Preset;
  });
  std::ranges::stable_sort(all, std::greater(), [](const ShopOffer& o) { return MainShopItemOf(o)->m_ShopItemRarity; });
  return {all.begin(), all.end()};
}

}  // namespace Zanter
