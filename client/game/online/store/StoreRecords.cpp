#include "client/game/online/store/StoreRecords.h"

namespace Zanter {

ShopItem FromQSItem(const QorServices::StoreItem& item) {
  ShopItem made{.m_nameId = item.NameId,
                .m_itemId = item.ItemId,
                .m_type = item.Type,
                .m_tags = item.Tags,
                .m_obj = ShopItem::Obj::FromJson(item.Obj),
                .m_maximumQuantity = item.MaximumQuantity.value_or(0),
                .m_revision = item.Revision,
                .m_QSItem = std::make_shared<QorServices::StoreItem>(item)};
  made.Derive();
  return made;
}

ShopOffer FromQSOffer(const QorServices::StoreOffer& offer) {
  ShopOffer made{.m_applicableStartDate = offer.ApplicableStartDate,
                 .m_applicableEndDate = offer.ApplicableEndDate,
                 .m_visibleStartDate = offer.VisibleStartDate,
                 .m_visibleEndDate = offer.VisibleEndDate,
                 .m_lastModified = offer.LastModified,
                 .m_nameId = offer.NameId,
                 .m_offerId = offer.OfferId,
                 .m_spaceId = offer.SpaceId,
                 .m_type = offer.Type,
                 .m_partitionIndex = offer.PartitionIndex,
                 .m_revision = offer.Revision,
                 .m_public_ = offer.IsPublic,
                 .m_tags = offer.Tags};
  for (const QorServices::OfferElement& element : offer.Elements) {
    made.m_items.push_back({element.ItemId, element.Quantity});
    for (const auto& [itemId, value, type, sequenceNumber] : element.Replacements) {
      made.m_items.back().m_replacements.push_back({itemId, value, type, sequenceNumber});
    }
  }
  return made;
}

InventoryItem FromQSInventoryElement(const QorServices::InventoryElement& element) {
  return {.m_itemId = element.ItemId,
          .m_lastModified = element.LastModified,
          .m_expirationDate = element.ExpirationDate,
          .m_quantity = element.Quantity,
          .m_QSInventoryItem = std::make_shared<QorServices::InventoryElement>(element)};
}

}  // namespace Zanter
