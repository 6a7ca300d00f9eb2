#pragma once
#include "client/ui/customization/UiPanelItemPreview.h"
#include "client/ui/widgets/ZanterButton.h"
#include "shared/customization/PresetLoader.h"

#include <any>

namespace Engine {
class Animator;
class Label;
}  // namespace Engine

// The item shop. The services have no store, so there are never any offers and nothing can be bought.
namespace Zanter {

class DynamicObject;
class PopupGenericTemplate;

/// Shows the price of a ShopOffer::ItemRef. Hidden for any other kind of data.
class UiPrice : public UIBehaviour {
public:
  virtual void SetData(const std::any& data);
  void Reset() { GetNode().SetActive(false); }
  static void Describe(Schema<UiPrice>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;

  Ref<Label> m_textComponent;
  bool m_hasPrice = false;
};

class UiOfferPrice : public UiPrice {
public:
  void SetData(const std::any& data) override;
  static void Describe(Schema<UiOfferPrice>& schema);

private:
  Ref<UiPrice> m_previousPrice;
};

/// Card that shows one offer of the shop.
class UiShopOffer : public UIBehaviour, public IUiItem<std::optional<ShopOffer>> {
public:
  enum class AnimatorStates : int32_t { None, Available, NotAvailable, Owned };

  bool IsOwned = false, CanPurchase = false;

  void SetData(const std::optional<Zanter::ShopOffer>& offer) override;
  void UpdateData();

  const Zanter::ShopOffer& ShopOffer() const { return m_shopOffer; }
  const std::string& BundleId() const { return m_shopOffer.m_nameId; }
  const Zanter::ShopOffer::ItemRef* MainItem() const { return m_shopOffer.MainItem(); }
  /// Returns the offer's main item. Null if the offer has none, or if it hasn't been loaded yet.
  const ShopItem* MainShopItem() const;
  Presets PresetType() const { return MainShopItem() ? MainShopItem()->m_PresetType : Presets::Head; }
  /// Returns null until the preset is loaded.
  Ref<Zanter::Preset> Preset() const { return m_presetLoader.Preset(); }

  static void Describe(Schema<UiShopOffer>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override { m_presetLoader.Unload(); }
  void OnPresetLoaded();
  void ShowPrices();

  Ref<Animator> m_animator;
  Ref<Sprite> m_defaultImg;
  Ref<Label> m_descriptionTextComponent;
  Ref<Image> m_itemImageComponent;
  Ref<UiOfferPrice> m_priceItem1;
  Ref<UiPrice> m_priceItem2;
  Ref<LocalizedUIText> m_countDownTextComponent;  // never changed: it shows the template's text
  PresetLoader m_presetLoader;
  Zanter::ShopOffer m_shopOffer;
};

class UiShopOfferContainer : public UiItemContainer<UiShopOffer, std::optional<ShopOffer>> {
public:
  using Offers = std::vector<std::optional<ShopOffer>>;
  using Initializer = Call<void(Ref<UiShopOffer>)>;
};

/// Shows a range of the offers. Indices beyond the end of the list are ignored.
class RangeFilteredUiShopOfferContainer : public UiShopOfferContainer {
public:
  void SetData(const Offers& list, const Initializer& initialize = {}) override;
  static void Describe(Schema<RangeFilteredUiShopOfferContainer>& schema);

  int32_t m_index = 0;
  int32_t m_count = 0;  // 0 or less shows all remaining offers
};

/// Repeats the list of offers several times before it selects the range. Used to test a layout with only a few offers.
class MultipliedRangeFilteredUiShopOfferContainer : public RangeFilteredUiShopOfferContainer {
public:
  void SetData(const Offers& list, const Initializer& initialize = {}) override;
  static void Describe(Schema<MultipliedRangeFilteredUiShopOfferContainer>& schema);

  int32_t m_multiplier = 1;
};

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
