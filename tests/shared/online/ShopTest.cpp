#include "shared/online/Shop.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

TEST(ShopTest, ParsesTypesWithExactSpelling) {
  const struct {
    std::string m_json;
    ShopItemType m_type;
    ShopItemRarity m_rarity;
    const char* m_bundle;
  } cases[] = {
      {R"({"type": "Credit", "obj": {"rarity": "Epic", "bundles": ["a"]}})", ShopItemType::Credit, ShopItemRarity::Epic,
       ""},
      {R"({"type": "Feet", "obj": {"rarity": "epic", "bundles": ["a"]}})", ShopItemType::Preset, ShopItemRarity::Common,
       "a"},
      {R"({"type": "Feet", "obj": {"bundles": ["a", "b"]}})", ShopItemType::Preset, ShopItemRarity::Common, ""},
      {R"({"type": "feet", "@type": "Node"})", ShopItemType::None, ShopItemRarity::Common, ""},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.m_json);
    const ShopItem item = ShopItem::FromJson(test.m_json).value_or(ShopItem());
    EXPECT_EQ(item.m_ShopItemType, test.m_type);
    EXPECT_EQ(item.m_ShopItemRarity, test.m_rarity);
    EXPECT_EQ(item.GetBundleId(), test.m_bundle);
  }
  EXPECT_FALSE(ShopItem::FromJson(std::string("[]")));
}

}  // namespace
