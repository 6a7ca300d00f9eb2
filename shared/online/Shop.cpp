#include "shared/online/Shop.h"

#include "base/json/Json.h"
#include "engine/type/Enum.h"

#include <algorithm>

namespace Zanter {
namespace {

template <class T> std::optional<T> ReadStoreRecord(const Quillon::JsonValue& json) {
  const std::unique_ptr<T> record = Quillon::Json::DeserializeType<T>(json);
  return record && !json.IsNull() ? std::optional(std::move(*record)) : std::nullopt;
}

template <class E> std::optional<E> ByExactName(std::string_view name) {
  const EnumNames::Entry* entry = EnumNamesOf<E>().Find(name);
  return entry ? std::optional(E(entry->m_value)) : std::nullopt;
}

}  // namespace

// Items

ShopItem::Obj ShopItem::Obj::FromJson(const std::string& json) {
  return ReadStoreRecord<Obj>(Quillon::Json::DeserializeJsonObject(json)).value_or(Obj());
}

std::optional<ShopItem> ShopItem::FromJson(const Quillon::JsonValue& json) {
  std::optional<ShopItem> item = ReadStoreRecord<ShopItem>(json);
  if (item) item->Derive();
  return item;
}
std::optional<ShopItem> ShopItem::FromJson(const std::string& json) {
  return FromJson(Quillon::Json::DeserializeJsonObject(json));
}
std::string ShopItem::ToJson() const { return Quillon::Json::SerializeType(*this); }

void ShopItem::Derive() {
  if (m_type == CreditTypeName) {
    m_ShopItemType = ShopItemType::Credit;
  } else if (const std::optional<Presets> slot = ByExactName<Presets>(m_type)) {
    m_ShopItemType = ShopItemType::Preset;
    m_PresetType = *slot;
  }
  m_ShopItemRarity = ByExactName<ShopItemRarity>(m_obj.m_rarity).value_or(ShopItemRarity::Common);
}

std::string ShopItem::GetBundleId() const {
  return m_ShopItemType == ShopItemType::Preset && m_obj.m_bundles.size() == 1 ? m_obj.m_bundles[0] : "";
}

// Offers

std::optional<ShopOffer> ShopOffer::FromJson(const Quillon::JsonValue& json) {
  return ReadStoreRecord<ShopOffer>(json);
}
std::optional<ShopOffer> ShopOffer::FromJson(const std::string& json) {
  return FromJson(Quillon::Json::DeserializeJsonObject(json));
}
std::string ShopOffer::ToJson() const { return Quillon::Json::SerializeType(*this); }

const ShopOffer::ItemRef* ShopOffer::MainItem() const {
  const auto found = std::ranges::find_if(m_items, [](const ItemRef& item) { return item.m_quantity > 0; });
  return found == m_items.end() ? nullptr : &*found;
}

int32_t ShopOffer::GetCreditCost() const {
  const auto found = std::ranges::find(m_items, ShopItem::CreditId, &ItemRef::m_itemId);
  return found == m_items.end() ? 0 : int32_t(-int64_t(found->m_quantity));
}

// The inventory

std::optional<InventoryItem> InventoryItem::FromJson(const Quillon::JsonValue& json) {
  return ReadStoreRecord<InventoryItem>(json);
}
std::optional<InventoryItem> InventoryItem::FromJson(const std::string& json) {
  return FromJson(Quillon::Json::DeserializeJsonObject(json));
}

// JSON

void ShopItem::Obj::Describe(Schema<Obj>& schema) { schema.Fields<&Obj::m_rarity, &Obj::m_bundles>(); }

void ShopItem::Describe(Schema<ShopItem>& schema) {
  using T = ShopItem;
  schema
      .Fields<&T::m_nameId, &T::m_itemId, &T::m_lastModified, &T::m_type, &T::m_tags, &T::m_obj, &T::m_minimumQuantity,
              &T::m_maximumQuantity, &T::m_revision, &T::m_ShopItemType, &T::m_ShopItemRarity, &T::m_PresetType>();
}

void ShopOffer::ItemRef::Replacement::Describe(Schema<Replacement>& schema) {
  using T = Replacement;
  schema.Fields<&T::m_itemId, &T::m_value, &T::m_replacementType, &T::m_sequenceNumber>();
}

void ShopOffer::ItemRef::Describe(Schema<ItemRef>& schema) {
  schema.Fields<&ItemRef::m_itemId, &ItemRef::m_quantity, &ItemRef::m_replacements, &ItemRef::m_ShopItem>();
}

void ShopOffer::Describe(Schema<ShopOffer>& schema) {
  using T = ShopOffer;
  schema.Fields<&T::m_applicableStartDate, &T::m_applicableEndDate, &T::m_items, &T::m_lastModified, &T::m_nameId,
                &T::m_obj, &T::m_offerId, &T::m_partitionIndex, &T::m_public_, &T::m_revision, &T::m_spaceId,
                &T::m_tags, &T::m_type, &T::m_visibleEndDate, &T::m_visibleStartDate>();
}

void InventoryItem::Describe(Schema<InventoryItem>& schema) {
  using T = InventoryItem;
  schema.Fields<&T::m_itemId, &T::m_lastModified, &T::m_expirationDate, &T::m_quantity, &T::m_ShopItem>();
}

void StoreItemData::Describe(Schema<StoreItemData>& schema) {
  schema.Fields<&StoreItemData::m_Name, &StoreItemData::m_StoreId>();
}

void StoreOfferData::Describe(Schema<StoreOfferData>& schema) {
  using T = StoreOfferData;
  schema.Fields<&T::m_Name, &T::m_Credit, &T::m_Public, &T::m_StoreId>();
}

}  // namespace Zanter
