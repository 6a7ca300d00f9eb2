#pragma once
#include "client/ui/widgets/ItemLists.h"
#include "shared/customization/PresetLoader.h"
#include "shared/online/Shop.h"
#include "shared/ui_toolkit/localization/LocalizedText.h"

#include <any>

namespace Engine {
class Animator;
class Image;
class Label;
}  // namespace Engine

namespace Zanter {

/// Shows the price of a ShopOffer::ItemRef. Hidden for any other kind of data. The services have no store, so there are
/// never any offers, and nothing can be bought.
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
  Ref<UiPrice> m_previousPrice;  // price before a discount; always hidden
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
  using Initializer = Callback<void(Ref<UiShopOffer>)>;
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

}  // namespace Zanter
