#include "engine/app/TestApp.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/netcode/messages/projectiles/SimpleProjectileMessageData.h"
#include "shared/netcode/replication/NetworkedTemplatePoolSettings.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Zanter;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

template <class State> State WithId(std::string_view name) {
  State state;
  state.m_NetworkId = TypeSafeID<INetworkedState>(name);
  return state;
}

TEST(NetworkObjectManagerTest, SnapshotsContainTheStatesSortedById) {
  // The CRC-32 hashes of these names are 0xE8B7BE43, 0x71BEEFF9 and 0x06B9DF6F. They must be sorted as unsigned
  // numbers.
  auto a = WithId<ControlZoneMessageData>("a"), b = WithId<ControlZoneMessageData>("b"),
       c = WithId<ControlZoneMessageData>("c");
  NetworkObjectManager manager;
  for (ControlZoneMessageData* state : {&a, &b, &c}) manager.Add(*state);
  manager.Commit();

  ZanterPacketWriter writer(10);
  uint8_t owner = 1;
  for (auto* state : {&c, &b, &a}) {
    ControlZoneMessageData sent = *state;
    sent.m_IsActive = true;
    sent.m_TeamOwner = owner++;
    sent.Serialize(writer);
  }
  ZanterPacketReader reader(10);
  reader.Unpack(writer.Pack());
  manager.ReadMessageData(reader, 1);
  EXPECT_TRUE(reader.IsFinished());
  EXPECT_THAT((std::vector{a.m_TeamOwner, b.m_TeamOwner, c.m_TeamOwner}), ElementsAre(3, 2, 1));
}

TEST(NetworkObjectManagerTest, RejectsDuplicateUnnamedAndLateStates) {
  auto zone = WithId<ControlZoneMessageData>("zone"), late = WithId<ControlZoneMessageData>("late");
  auto projectile = WithId<SimpleProjectileMessageData>("projectile");
  ControlZoneMessageData nameless;
  Logs::SetLogLevel(Logs::Cat::NETWORKOBJECTS, Logs::Level::INFO);
  const LogCapture log;
  NetworkObjectManager manager;
  manager.Add(zone);
  manager.Add(zone);
  manager.Add(nameless);
  manager.Add(projectile);
  manager.Commit();
  manager.Add(late);
  manager.Commit();
  Logs::SetLogLevel(Logs::Cat::NETWORKOBJECTS, Logs::GetDefaultLevel(Logs::Cat::NETWORKOBJECTS));
  EXPECT_EQ(manager.Ids().size(), 2u);
  for (const char* line : {"already registered", "invalid ID", "Committed 2 objects", "Committed 1 interpolated states",
                           "after the registry was committed", "Committed Network Objects twice"}) {
    EXPECT_THAT(log.Lines(), HasSubstr(line));
  }
}

TEST(NetworkedMapIngredientTest, TheIdConsistsOfNameAndPosition) {
  Engine::TestApp app;
  const Ref<Node> node = app.GetWorld().Create("Zone_A", {.m_pose = Pose{{12.04f, 0.5f, -3.26f}}});
  const ControlZone* zone = node->Add<ControlZone>();
  EXPECT_EQ(zone->NetworkId(), TypeSafeID<INetworkedState>("Zone_A(12.0, 0.5, -3.3)ControlZone"));
}

using Settings = RuntimeNetworkedTemplatePoolSettings;
constexpr auto Flask = NetworkedTemplatePoolID::Flask;

TEST(NetworkedTemplatePoolTest, AddsUpThePoolSizesOfAllSkaters) {
  NetworkedTemplatePoolSettings needs;
  needs.m_NetworkedTemplatePoolDefinitions = {
      {.m_TemplateType = Flask, .m_PoolSize = {4, 2}},
      {.m_TemplateType = NetworkedTemplatePoolID::Invalid, .m_PoolSize = {9, 9}},
  };
  const Settings::Skater skater{"alchemist", &needs}, broken{"archer", {}};
  const auto sizeFor = [](const auto& skaters) {
    const PoolSize size = Settings(skaters).m_RuntimePoolDefinitions[size_t(Flask)].m_PoolSize;
    return std::pair(size.InitialSize(), size.ReallocAmount());
  };
  EXPECT_EQ(sizeFor(std::array{skater, skater}), std::pair(8, 2));
  const LogCapture log;
  EXPECT_EQ(sizeFor(std::array{skater, broken, skater}), std::pair(4, 2));
  EXPECT_THAT(log.Lines(), HasSubstr("archer names no"));
}

}  // namespace
