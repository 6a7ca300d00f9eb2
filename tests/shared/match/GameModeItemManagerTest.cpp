#include "shared/match/arena/GameModeItemManager.h"

#include "engine/object/Node.h"
#include "engine/type/Json.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"
#include "shared/match/arena/TriggerZone.h"
#include "shared/match/arena/WarmupZone.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::HasSubstr;

namespace {

struct GameModeItemManagerTest : testing::Test {
  SteppedClock m_clock;
  World m_world{m_clock};
  GameModeItemManager m_items;

  template <class T> Ref<T> Make(std::string_view identifier) {
    const Ref<T> item = m_world.Create("Item")->template Add<T>();
    EXPECT_EQ(ReadJson(R"({"Identifier": ")" + std::string(identifier) + "\"}", static_cast<BaseMapIngredient&>(*item)),
              "");
    m_items.RegisterItem(*item);
    return item;
  }
};

TEST_F(GameModeItemManagerTest, FindsAnItemByEachOfItsTypes) {
  const auto pickup = Make<HealthPickup>("heart");
  EXPECT_EQ(m_items.GetIdentifiedItem<HealthPickup>(GameModeItemType::HealthPickup, "heart"), pickup);
  EXPECT_EQ(m_items.GetIdentifiedItem<TriggerZone>(GameModeItemType::TriggerZone, "heart"), pickup);
  EXPECT_FALSE(m_items.GetIdentifiedItem<WarmupZone>(GameModeItemType::TriggerZone, "heart"));
  EXPECT_EQ(m_items.GetAllRegisteredItemsOfType<TriggerZone>(GameModeItemType::TriggerZone).size(), 1u);

  const LogCapture log;
  m_items.UnregisterItem(*pickup);
  EXPECT_EQ(log.Lines(), "");
  EXPECT_FALSE(m_items.GetIdentifiedItem<HealthPickup>(GameModeItemType::HealthPickup, "heart"));
}

TEST_F(GameModeItemManagerTest, TheFirstItemWithAnIdentifierIsFound) {
  const auto first = Make<WarmupZone>("start");
  const LogCapture log;
  Make<WarmupZone>("start");
  EXPECT_THAT(log.Lines(), HasSubstr("same identifier"));
  EXPECT_EQ(m_items.GetIdentifiedItem<WarmupZone>(GameModeItemType::WarmupZone, "start"), first);
  Make<WarmupZone>("  ");
  EXPECT_FALSE(m_items.GetIdentifiedItem<WarmupZone>(GameModeItemType::WarmupZone, "  "));
  EXPECT_EQ(m_items.GetAllRegisteredItemsOfType<WarmupZone>(GameModeItemType::WarmupZone).size(), 3u);
}

}  // namespace
