#include "client/game/online/store/StoreRecords.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

TEST(StoreRecordsTest, AnOfferKeepsItsGoodsAndItsPriceThroughJson) {
  const ShopOffer made = FromQSOffer({.VisibleEndDate = "2030-01-01",
                                      .Elements = {{std::string(ShopItem::CreditId), -250}, {"hat", 1, {{"cap", 2}}}}});
  const ShopOffer offer = ShopOffer::FromJson(made.ToJson()).value();
  EXPECT_EQ(offer.GetCreditCost(), 250);
  EXPECT_EQ(offer.MainItem()->m_replacements.at(0).m_itemId, "cap");
  EXPECT_EQ(offer.m_visibleEndDate, "2030-01-01");
  EXPECT_FALSE(offer.m_visibleStartDate);
  EXPECT_FALSE(FromQSOffer({.Elements = {{"hat", -1}}}).MainItem());
}

}  // namespace
