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

// The FromJson functions return nullopt if the text isn't a JSON object, and throw if a number is out of range.

/// An item of the store: credits, or something to wear.
struct ShopItem {
  /// The item id of credits, the currency of all prices.
  static constexpr std::string_view CreditId = "00000000-0000-4000-8000-000000000000";
  static constexpr std::string_view CreditTypeName = "Credit";

  /// Additional data that the game stores with the item.
  struct Obj {
    std::string m_rarity;
    std::vector<std::string> m_bundles;
    /// Returns an empty object if the text isn't a JSON object.
    static Obj FromJson(const std::string& json);
    static void Describe(Schema<Obj>& schema);
  };

  std::string m_nameId, m_itemId, m_lastModified;
  std::string m_type;  // CreditTypeName, or the name of one of the Presets
  std::vector<std::string> m_tags;
  Obj m_obj;
  int32_t m_minimumQuantity = 0, m_maximumQuantity = 1, m_revision = 0;
  // Values parsed from the texts above. Names must match exactly, including upper and lower case.
  ShopItemType m_ShopItemType = ShopItemType::None;
  ShopItemRarity m_ShopItemRarity = ShopItemRarity::Common;
  Presets m_PresetType = Presets::Head;
  std::shared_ptr<const QorServices::StoreItem> m_QSItem;  // the original record of the services; may be null

  static std::optional<ShopItem> FromJson(const Quillon::JsonValue& json);
  static std::optional<ShopItem> FromJson(const std::string& json);
  std::string ToJson() const;
  /// Returns an empty string unless the item is a preset with exactly one bundle.
  std::string GetBundleId() const;

  /// Sets the fields that are derived from the texts.
  void Derive();

  static void Describe(Schema<ShopItem>& schema);
};

/// An offer of the store: one or more items for a price.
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
    int32_t m_quantity = 0;  // negative if the buyer pays it
    std::vector<Replacement> m_replacements;
    std::optional<ShopItem> m_ShopItem;  // set by the code that looks up the item id
    static void Describe(Schema<ItemRef>& schema);
  };
  /// Additional data that a game can store with an offer. This game doesn't use it.
  struct Obj {
    static void Describe(Schema<Obj>&) {}
  };

  std::optional<std::string> m_applicableStartDate, m_applicableEndDate, m_visibleStartDate, m_visibleEndDate;
  std::vector<ItemRef> m_items;
  std::string m_lastModified;
  std::string m_nameId;  // also the id of the bundle with its appearance
  Obj m_obj;
  std::string m_offerId, m_spaceId, m_type;
  int32_t m_partitionIndex = 0, m_revision = 0;
  bool m_public_ = true;
  std::vector<std::string> m_tags;

  static std::optional<ShopOffer> FromJson(const Quillon::JsonValue& json);
  static std::optional<ShopOffer> FromJson(const std::string& json);
  std::string ToJson() const;
  /// Returns the first item that the buyer receives, or null if there is none.
  const ItemRef* MainItem() const;
  /// Returns 0 if the offer costs no credits.
  int32_t GetCreditCost() const;

  static void Describe(Schema<ShopOffer>& schema);
};

/// An item that the player owns.
struct InventoryItem {
  std::string m_itemId, m_lastModified;
  std::optional<std::string> m_expirationDate;
  uint32_t m_quantity = 0;
  std::optional<ShopItem> m_ShopItem;                                      // set by the code that looks up the item id
  std::shared_ptr<const QorServices::InventoryElement> m_QSInventoryItem;  // the original record; may be null

  static std::optional<InventoryItem> FromJson(const Quillon::JsonValue& json);
  static std::optional<InventoryItem> FromJson(const std::string& json);

  static void Describe(Schema<InventoryItem>& schema);
};

// These describe the store's catalogue for authors.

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
