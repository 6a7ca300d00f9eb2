#pragma once
#include "client/ui/customization/UiPanelItemPreview.h"
#include "client/ui/online/UiShopOffer.h"
#include "client/ui/widgets/ZanterButton.h"

namespace Engine {
class Label;
}

namespace Zanter {

class DynamicObject;
class PopupGenericTemplate;

/// Label that describes what the confirm button does for the selected item.
class CharacterItemShopDynamicAButtonText : public UIBehaviour {
public:
  enum class States : int32_t { Customize, Buy };
  void OnSelected(const ShopItem* item);
  static void Describe(Schema<CharacterItemShopDynamicAButtonText>& schema);

private:
  Ref<DynamicObject> m_dynamicObject;
};

class UiPanelCharacterItemShop : public UiPanelItemPreview {
public:
  void OnSelected(Ref<Node> selected) override;
  /// Shows an empty list, because the services have no store.
  void UpdateShopItems() { ShowOffers(GetShopOffers({})); }
  void ShowOffers(const UiShopOfferContainer::Offers& offers);
  /// Returns the offers for wearable items, rarest first.
  static UiShopOfferContainer::Offers GetShopOffers(std::vector<ShopOffer> all);
  static void Describe(Schema<UiPanelCharacterItemShop>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void WhenEnabled() override;
  void WhenDisabled() override;
  void RegisterEvents();
  void UnregisterEvents();
  void BtnCustomize_OnClick();
  void BtnPurchase_OnClick();
  void TakeClicksAgain();

  Ref<Label> m_dailyOffersCountdownTextComponent;
  Ref<ZanterButton> m_customizationBtn, m_purchaseBtn;
  Ref<PopupGenericTemplate> m_purchaseConfirmationPopup, m_cantPurchasePopup;
  std::vector<Ref<UiShopOfferContainer>> m_itemContainers;
  Ref<CharacterItemShopDynamicAButtonText> m_characterItemShopDynamicAButtonText;
  Ref<UiShopOffer> m_selectedUiShopOffer;
};

}  // namespace Zanter
