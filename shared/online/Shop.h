#pragma once
#include "base/json/JsonValue.h"
#include "shared/customization/PlayerCustom.h"

#include <memory>
#include <optional>

namespace QorServices {
struct InventoryElement;
struct StoreItem;
}  // namespace QorServices

namespace Zanter {

enum class ShopItemType : int32_t { None, Credit, Preset, Package };
enum class ShopItemRarity : int32_t { Common, Rare, Epic, Legendary };

// FromJson gives none for what is no JSON object, and throws for a number that is out of range.

/// Something that the store has: credits, or a piece to wear.
struct ShopItem {
  /// The item id of the credits, in which prices are told.
  static constexpr std::string_view CreditId = "00000000-0000-4000-8000-000000000000";
  static constexpr std::string_view CreditTypeName = "Credit";

  /// What the game has stored with the item.
  struct Obj {
    std::string m_rarity;
    std::vector<std::string> m_bundles;
    /// Empty for what is no JSON object.
    static Obj FromJson(const std::string& json);
    static void Describe(Schema<Obj>& schema);
  };

  std::string m_nameId, m_itemId, m_lastModified;
  std::string m_type;  // CreditTypeName, or the name of one of the Presets
  std::vector<std::string> m_tags;
  Obj m_obj;
  int32_t m_minimumQuantity = 0, m_maximumQuantity = 1, m_revision = 0;
  // What the texts above mean, if they are spelled exactly.
  ShopItemType m_ShopItemType = ShopItemType::None;
  ShopItemRarity m_ShopItemRarity = ShopItemRarity::Common;
  Presets m_PresetType = Presets::Head;
  std::shared_ptr<const QorServices::StoreItem> m_QSItem;  // the services' record that it was made from; may be null

  static std::optional<ShopItem> FromJson(const Quillon::JsonValue& json);
  static std::optional<ShopItem> FromJson(const std::string& json);
  std::string ToJson() const;
  /// Empty unless it is a preset with exactly one bundle.
  std::string GetBundleId() const;

  /// Fills the fields that follow from the texts.
  void Derive();

  static void Describe(Schema<ShopItem>& schema);
};

/// Items for a price.
struct ShopOffer {
  struct ItemRef {
    struct Replacement {
      std::string m_itemId;
      int32_t m_value = 0;
      std::string m_replacementType;
      int32_t m_sequenceNumber = 0;
      static void Describe(Schema<Replacement>& schema);
    };

    std::string m_itemId;
    int32_t m_quantity = 0;  // negative for a price
    std::vector<Replacement> m_replacements;
    std::optional<ShopItem> m_ShopItem;  // whoever looks the id up fills it
    static void Describe(Schema<ItemRef>& schema);
  };
  /// Where the store lets a game keep data of its own with an offer. This one keeps none.
  struct Obj {
    static void Describe(Schema<Obj>&) {}
  };

  std::optional<std::string> m_applicableStartDate, m_applicableEndDate, m_visibleStartDate, m_visibleEndDate;
  std::vector<ItemRef> m_items;
  std::string m_lastModified;
  std::string m_nameId;  // also the bundle that shows it
  Obj m_obj;
  std::string m_offerId, m_spaceId, m_type;
  int32_t m_partitionIndex = 0, m_revision = 0;
  bool m_public_ = true;
  std::vector<std::string> m_tags;

  static std::optional<ShopOffer> FromJson(const Quillon::JsonValue& json);
  static std::optional<ShopOffer> FromJson(const std::string& json);
  std::string ToJson() const;
  /// The first that the buyer gets; none when he gets nothing.
  const ItemRef* MainItem() const;
  /// 0 for an offer without credits.
  int32_t GetCreditCost() const;

  static void Describe(Schema<ShopOffer>& schema);
};

/// Something that the player owns.
struct InventoryItem {
  std::string m_itemId, m_lastModified;
  std::optional<std::string> m_expirationDate;
  uint32_t m_quantity = 0;
  std::optional<ShopItem> m_ShopItem;                                      // whoever looks the id up fills it
  std::shared_ptr<const QorServices::InventoryElement> m_QSInventoryItem;  // as in a ShopItem

  static std::optional<InventoryItem> FromJson(const Quillon::JsonValue& json);
  static std::optional<InventoryItem> FromJson(const std::string& json);

  static void Describe(Schema<InventoryItem>& schema);
};

// What authors note of the store's catalogue.

struct StoreItemData {
  std::string m_Name, m_StoreId;
  static void Describe(Schema<StoreItemData>& schema);
};

struct StoreOfferData {
  std::string m_Name;
  int32_t m_Credit = 700;
  bool m_Public = true;
  std::string m_StoreId;
  static void Describe(Schema<StoreOfferData>& schema);
};

}  // namespace Zanter
