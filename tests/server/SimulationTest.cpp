#include "server/Simulation.h"

#include "engine/net/MemoryNetwork.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "server/GameServer.h"
#include "shared/match/spawning/SpawnDoor.h"
#include "shared/netcode/messages/pawn/ControlInputMessageData.h"
#include "shared/pawn/movement/AppliedMovementSystemHandler.h"
#include "tests/common/ServerContent.h"
#include "tests/server/Caller.h"

#include <gmock/gmock.h>

#include <cstring>
#include <set>

using namespace Zanter;
using namespace Zanter::Server;

namespace {

/// A client's prediction of its own pawn, in a yard with the same walls as on the client.
struct Prediction final : ISimulationWorld {
  Prediction(Content& content, const SpawnInfoMessageData& record)
      : m_tables(content, content.Load<GlobalConfigsAsset>("Global/GlobalConfigs")) {
    m_world.Provide(content);
    const std::unique_ptr<Node> yard = content.Build("Scenes/Map_Yard");
    for (const auto& wall : yard->FindAll<BoxCollider>()) {
      const Ref<SpawnDoor> door = wall->GetNode().Find<SpawnDoor>();
      const bool isOpen = door && door->TeamId() == record.m_team;
      if (isOpen || !wall->IsEnabled()) continue;
      const Ref<Node> node = m_world.Create("Wall", {.m_pose = wall->GetNode().WorldPose()});
      node->SetLayer(wall->GetNode().Layer());
      const Ref<BoxCollider> box = node->Add<BoxCollider>();
      box->SetCentre(wall->Centre());
      box->SetSize(wall->Size());
    }
    const PawnDescriptor& descriptor = *m_tables.m_PawnDescriptors.Resolve(record.m_pawnDescriptorID);
    const Pose place{record.m_position, record.m_rotation.Normalized()};
    m_pawn = std::make_unique<PawnProto>(*this, *m_world.Instantiate(descriptor.m_PawnTemplate, {.m_pose = place}),
                                         record, descriptor, std::make_unique<AppliedMovementSystemHandler>());
    m_pawn->ProtoBB().m_IsLocalPlayer = true;
  }
  Pose Play(int32_t tick, const ControlInputClass& command) {
    m_time.SetTime(tick, m_time.TickInterval());
    m_pawn->m_ControlInput = command;
    m_pawn->OnCommandTickInterface(m_time);
    return {m_pawn->GetNode().Position(), m_pawn->GetNode().Rotation()};
  }

  const GameTime& CommandTime() const override { return m_time; }
  double EngineTime() const override { return 0; }
  PawnProto* FindPawn(uint32_t) override { return nullptr; }
  std::vector<PawnProto*> Pawns() const override { return {}; }
  CollisionWorld& Collision() override { return Physics::Of(m_world); }
  const PawnUtils& Tables() const override { return m_tables; }
  AbilityPoolManager& Abilities() override { return m_abilities; }
  AbilityParametersPoolManager& AbilityParameters() override { return m_parameters; }

  SteppedClock m_clock;
  World m_world{m_clock};
  GameTime m_time{60};
  const PawnUtils m_tables;
  AbilityPoolManager m_abilities;
  AbilityParametersPoolManager m_parameters;
  std::unique_ptr<PawnProto> m_pawn;
};

struct SimulationTest : testing::Test {
  ServerContent m_content;
  const ContentTables m_tables{m_content};
  MatchOrder m_order{
      .m_Arena = "Map_Yard", .m_Players = {{}}, .m_Rules = Level::Movement, .m_Pace = Pace::Test, .m_GameDuration = 30};
};

/// A match with one player.
struct Match {
  explicit Match(const SimulationTest& test) : m_server(m_network.Listen(7777), m_clock, test.m_tables, test.m_order) {
    m_caller.m_reader.m_Context = {ArenaPlan(test.m_tables, test.m_order.m_Arena).Positions(), test.m_tables.Sizes()};
  }
  void Run(int frames) {
    for (; frames > 0; --frames) {
      m_clock.Advance(1.0 / 60);
      m_server.Step();
      m_caller.m_transport->Deliver();
    }
  }
  const SpawnInfoMessageData& Own() const { return *m_server.Pawns().Pawns()[0]; }

  SteppedClock m_clock;
  MemoryNetwork m_network{m_clock};
  GameServer m_server;
  Caller m_caller{m_network};
};

/// Returns the commands for a tour around the yard, over its obstacles and against its walls.
ControlInputClass CommandFor(int32_t tick) {
  ControlInputClass command;
  command.ResetAll();
  command.m_ClientTick = tick;
  const float time = float(tick) / 60;
  command.m_CameraForward = Quat::AngleAxis(180 + 70 * Sin(time), Vec3::Up) * Vec3::Forward;
  command.m_RawInput = {0.6f * Sin(3 * time), 0.8f};
  return command;
}

TEST_F(SimulationTest, PawnsMoveToTheBitAsTheirClientsPredict) {
  Match match(*this);
  Caller& caller = match.m_caller;
  match.Run(6);
  caller.SendVersion();
  match.Run(6);
  ASSERT_FALSE(caller.m_arena.m_config.m_playerSpawnInfos.empty());
  Prediction prediction(m_content, *caller.m_arena.m_config.m_playerSpawnInfos[0]);
  caller.SendLoaded();
  const auto rest = [&](int ticks) {
    for (; ticks > 0; --ticks) {
      match.Run(1);
      prediction.Play(caller.m_tick, {});  // on the floor, like the server's pawn
    }
  };
  while (!caller.m_own.m_IsMovementAllowed || caller.m_snapshots == 0) {
    rest(1);
    ASSERT_LT(caller.m_tick, 1000);
  }
  rest(3 * 60);  // waits until the doors of the teams are open

  std::map<int32_t, Pose> predicted;
  ControlInputMessageData message;
  const int32_t first = caller.m_tick + 10;
  int32_t last = 0;
  int compared = 0;
  float way = 0;
  for (int32_t tick = first; tick < first + 600; ++tick) {
    std::rotate(message.m_ControlInputs.begin(), message.m_ControlInputs.begin() + 1, message.m_ControlInputs.end());
    message.m_ControlInputs.back() = CommandFor(tick);
    caller.Send(ZanterMessageGroupIds::C2S_CONTROLLER_INPUTS, message);
    predicted[tick] = prediction.Play(tick, CommandFor(tick));
    if (tick > first) way += Distance(predicted[tick].m_position, predicted[tick - 1].m_position);
    match.Run(1);
    if (std::exchange(last, caller.m_tick) == caller.m_tick || !predicted.contains(caller.m_tick)) continue;
    const Pose& own = predicted[caller.m_tick];
    const SpawnInfoMessageData& there = match.Own();
    ASSERT_EQ(std::memcmp(&there.m_position, &own.m_position, sizeof(Vec3)), 0) << caller.m_tick - first;
    ASSERT_EQ(std::memcmp(&there.m_rotation, &own.m_rotation, sizeof(Quat)), 0) << caller.m_tick - first;
    constexpr float wireStep = 0.01f;
    ASSERT_LT(Distance(caller.m_own.m_CommonStateData.m_Position, own.m_position), wireStep);
    ++compared;
  }
  EXPECT_GE(compared, 290);  // there is a snapshot in every second tick
  EXPECT_GT(way, 20);
}

/// Whatever commands a client sends, its pawn isn't faster than others and stays in the arena.
TEST_F(SimulationTest, NobodyCheatsByHisCommands) {
  m_order.m_GameDuration = 100;
  m_order.m_Bots = BotSpawnMode::Disabled;  // they would push it along
  Match match(*this);
  Caller& caller = match.m_caller;
  match.Run(6);
  caller.SendVersion();
  match.Run(6);
  caller.SendLoaded();
  match.Run(120);

  Random random;
  const auto any = [&](float most) { return random.Int(0, 3) > 0 ? random.Float(-most, most) : 0; };
  ControlInputMessageData message;
  float farthest = 0;
  for (int i = 0; i < 60 * 60; ++i) {
    for (ControlInputClass& command : message.m_ControlInputs) {
      command.m_ClientTick = caller.m_tick + random.Int(-10, 200);
      command.m_ButtonStateArray = int32_t(random.Bits());
      if (i % 40 > 0) continue;  // each random command is held for a while
      command.m_CameraForward = {any(1), any(1), any(1)};
      command.m_CameraUp = {any(1), any(1), any(1)};
      command.m_RawInput = {any(3), any(3)};
    }
    caller.Send(ZanterMessageGroupIds::C2S_CONTROLLER_INPUTS, message);
    const Vec3 before = match.Own().m_position;
    match.Run(1);
    const Vec3 place = match.Own().m_position;
    ASSERT_TRUE(Abs(place.x) < 20 && Abs(place.z) < 20 && place.y > -0.1f && place.y < 5) << i;
    farthest = Max(farthest, Distance(Vec3{before.x, 0, before.z}, {place.x, 0, place.z}));
  }
  EXPECT_GT(farthest, 0.05f);
  EXPECT_LT(farthest, 6.1f / 60);
}

TEST_F(SimulationTest, WithoutZonesBotsSkateAllOverTheArena) {
  Contest contest(m_tables, m_order);
  contest.SetUp({});
  contest.Scores().Zones().clear();
  contest.Begin();

  std::set<std::pair<int, int>> visited;  // visited squares of 5 m, of which there are 64
  bool hasBeenOnTop = false;
  for (int32_t tick = 1; tick <= 120 * 60; ++tick) {
    contest.Tick(tick, GameModeState::InFight);
    for (const auto& pawn : contest.Pawns().Pawns()) {
      const Vec3 place = pawn->m_position;
      ASSERT_TRUE(Abs(place.x) < 20 && Abs(place.z) < 20 && place.y > -0.1f) << pawn->m_name;
      visited.emplace(int(place.x + 20) / 5, int(place.z + 20) / 5);
      hasBeenOnTop |= Abs(place.x) < 2 && Abs(place.z) < 2 && place.y > 0.9f;
    }
  }
  EXPECT_EQ(visited.size(), 64u);
  EXPECT_TRUE(hasBeenOnTop);
}

float NearestTwo(const Lineup& lineup) {
  float nearest = 100;
  for (const auto& pawn : lineup.Pawns()) {
    for (const auto& other : lineup.Pawns()) {
      if (pawn != other) nearest = Min(nearest, Distance(pawn->m_position, other->m_position));
    }
  }
  return nearest;
}

/// In a match without players, zones change their owners all the time, a team gets ahead, and no skater stays inside of
/// another one.
TEST_F(SimulationTest, BotsFightForTheZones) {
  for (uint64_t seed = 1; seed <= 4; ++seed) {
    m_order.m_Seed = seed;
    Contest contest(m_tables, m_order);
    contest.SetUp({});
    contest.Begin();
    const Referee& referee = contest.Scores();

    int captures = 0, ticksInOnePlace = 0;
    std::vector<uint8_t> owners(3, Zone::Nobody);
    for (int32_t tick = 1; tick <= 300 * 60; ++tick) {
      contest.Tick(tick, GameModeState::InFight);
      ticksInOnePlace += NearestTwo(contest.Pawns()) < 0.5f;
      for (size_t i = 0; i < owners.size(); ++i) {
        const uint8_t owner = referee.Zones()[i].Owner();
        captures += std::exchange(owners[i], owner) != owner;
      }
    }
    EXPECT_GT(captures, 20) << seed;
    EXPECT_LT(ticksInOnePlace, 120) << seed;  // out of 18,000 ticks
    EXPECT_GT(referee.BestScore(), 10) << seed;
  }
}

}  // namespace
