#include "base/pools/ComponentObjectPool.h"
#include "base/pools/TemplatePoolDictionary.h"
#include "engine/content/Content.h"
#include "engine/type/Types.h"
#include "engine/world/Clock.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

using namespace Zanter;
using testing::HasSubstr;

namespace ComponentPoolTests {

struct Marker : Component {
  int m_icon = 0;
  static void Describe(Schema<Marker>& s) { s.Fields<&Marker::m_icon>(); }
};

struct ComponentPoolTest : testing::Test {
  ComponentPoolTest() {
    g_types.Module("ComponentPoolTests").Add<Marker>();
    std::filesystem::create_directories(m_folder);
    std::ofstream(m_folder / "Star.json") << R"({ "components": [ { "type": "Marker", "icon": 5 } ] })";
    std::ofstream(m_folder / "Moon.json") << R"({ "components": [ { "type": "Marker", "icon": 6 } ] })";
    m_star = m_content.Load<Marker>("Star");
    m_moon = m_content.Load<Marker>("Moon");
  }
  ~ComponentPoolTest() override { std::filesystem::remove_all(m_folder); }

  const std::filesystem::path m_folder =
      std::filesystem::temp_directory_path() /
      ("pool-" + std::to_string(getpid()) + "-" + testing::UnitTest::GetInstance()->current_test_info()->name());
  SteppedClock m_clock;
  Content m_content{m_folder};
  World m_world{m_clock};
  Ref<Marker> m_star, m_moon;
};

TEST_F(ComponentPoolTest, ReusesInstances) {
  const Ref<Node> map = m_world.Create("Map", {.m_pose = Pose{{7, 0, 0}}});
  Ref<Node> foster;
  Ref<Marker> lent[3];
  {
    ComponentObjectPool<Marker> pool(m_world, "Minimap", 2, m_star);
    for (Ref<Marker>& marker : lent) marker = pool.GetFromPool(*map);
    EXPECT_EQ(lent[2]->m_icon, 5);
    EXPECT_TRUE(lent[2]->IsActive());
    EXPECT_EQ(lent[2]->GetNode().Position(), Vec3::Zero);
    EXPECT_EQ(map->Children().size(), 3u);

    pool.ReturnToPool(lent[0]);
    EXPECT_FALSE(lent[0]->IsActive());
    foster = lent[0]->GetNode().Parent();
    EXPECT_EQ(foster->Name(), "Minimap Pool FosterParent");
    EXPECT_EQ(foster->Children().size(), 10u);

    DestroyNow(lent[1]->GetNode());
    const LogCapture log;
    pool.ReturnToPool(lent[1]);
    EXPECT_THAT(log.Lines(), HasSubstr("the object was previously destroyed"));
  }
  m_world.Frame();
  EXPECT_FALSE(foster || lent[0]);
  EXPECT_TRUE(lent[2]->IsActive());

  ComponentObjectPool<Marker> passive(m_world, "Passive", 1, m_star, 10, false);
  EXPECT_FALSE(passive.GetFromPool(*map)->IsActive());
}

TEST_F(ComponentPoolTest, KeepsOnePoolPerTemplate) {
  TemplatePoolDictionary<Marker> pools(
      1, Bind(&m_world, [this](int, Marker* original) { return m_world.Instantiate(Ref(original)); }),
      [](Marker& marker) { marker.GetNode().SetActive(false); }, 2, "Markers");
  Marker *star = nullptr, *moon = nullptr;
  EXPECT_EQ(pools.CreateElement(m_star, star), 0);
  EXPECT_EQ(pools.CreateElement(m_moon, moon), 0);
  EXPECT_EQ(std::pair(star->m_icon, moon->m_icon), std::pair(5, 6));
  EXPECT_EQ(pools.GetElement(0, m_moon), moon);
  pools.ReturnToPool(m_moon, 0);
  EXPECT_FALSE(moon->IsActive());

  const LogCapture log;
  EXPECT_EQ(pools.GetElement(0, m_moon), nullptr);
  pools.ReturnToPool(star, 0);
  EXPECT_THAT(log.Lines(), HasSubstr("Error in Moon Pool, you tried to get an element"));
  EXPECT_THAT(log.Lines(),
              HasSubstr("Error in Markers PoolDictionary, you tried to return an object that was not pooled"));

  EXPECT_TRUE(PoolDictionaryHandle<Marker>(m_star, 0).IsValid());
  EXPECT_FALSE(PoolDictionaryHandle<Marker>(m_star).IsValid());
  const PoolDictionaryHandle<Marker> ofStar(star, 0);
  DestroyNow(star->GetNode());
  EXPECT_FALSE(ofStar.IsValid());
}

}  // namespace ComponentPoolTests
