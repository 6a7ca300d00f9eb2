#include "server/Simulation.h"

#include "engine/net/MemoryNetwork.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "server/GameServer.h"
#include "shared/match/spawning/SpawnDoor.h"
#include "shared/netcode/messages/pawn/ControlInputMessageData.h"
#include "shared/pawn/movement/AppliedMovementSystemHandler.h"
#include "tests/common/ServerContent.h"
#include "tests/server/TestClient.h"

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
    const Pose pose{record.m_position, record.m_rotation.Normalized()};
    m_pawn = std::make_unique<PawnProto>(*this, *m_world.Instantiate(descriptor.m_PawnTemplate, {.m_pose = pose}),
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
  MatchOrder m_order{.m_Arena = "Map_Yard",
                     .m_Players = {{}},
                     .m_SimulationLevel = SimulationLevel::Movement,
                     .m_Pace = Pace::Test,
                     .m_GameDuration = 30};
};

/// A match with one player.
struct OnePlayerMatch {
  explicit OnePlayerMatch(const SimulationTest& test)
      : m_server(m_network.Listen(7777), m_clock, test.m_tables, test.m_order) {
    m_client.m_reader.m_Context = {ArenaPlan(test.m_tables, test.m_order.m_Arena).Positions(), test.m_tables.Sizes()};
  }
  void Run(int frames) {
    for (; frames > 0; --frames) {
      m_clock.Advance(1.0 / 60);
      m_server.Step();
      m_client.m_transport->Deliver();
    }
  }
  const SpawnInfoMessageData& Record() const { return *m_server.Pawns().Pawns()[0]; }

  SteppedClock m_clock;
  MemoryNetwork m_network{m_clock};
  GameServer m_server;
  TestClient m_client{m_network};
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

TEST_F(SimulationTest, ServerAndPredictionAreBitIdentical) {
  OnePlayerMatch match(*this);
  TestClient& client = match.m_client;
  match.Run(6);
  client.SendVersion();
  match.Run(6);
  ASSERT_FALSE(client.m_arena.m_config.m_playerSpawnInfos.empty());
  Prediction prediction(m_content, *client.m_arena.m_config.m_playerSpawnInfos[0]);
  client.SendLoaded();
  const auto rest = [&](int ticks) {
    for (; ticks > 0; --ticks) {
      match.Run(1);
      prediction.Play(client.m_tick, {});  // on the floor, like the server's pawn
    }
  };
  while (!client.m_localState.m_IsMovementAllowed || client.m_snapshots == 0) {
    rest(1);
    ASSERT_LT(client.m_tick, 1000);
  }
  rest(3 * 60);  // waits until the doors of the teams are open

  std::map<int32_t, Pose> predicted;
  ControlInputMessageData message;
  const int32_t first = client.m_tick + 10;
  int32_t last = 0;
  int compared = 0;
  float length = 0;
  for (int32_t tick = first; tick < first + 600; ++tick) {
    std::rotate(message.m_ControlInputs.begin(), message.m_ControlInputs.begin() + 1, message.m_ControlInputs.end());
    message.m_ControlInputs.back() = CommandFor(tick);
    client.Send(ZanterMessageGroupIds::C2S_CONTROLLER_INPUTS, message);
    predicted[tick] = prediction.Play(tick, CommandFor(tick));
    if (tick > first) length += Distance(predicted[tick].m_position, predicted[tick - 1].m_position);
    match.Run(1);
    if (std::exchange(last, client.m_tick) == client.m_tick || !predicted.contains(client.m_tick)) continue;
    const Pose& ours = predicted[client.m_tick];
    const SpawnInfoMessageData& theirs = match.Record();
    ASSERT_EQ(std::memcmp(&theirs.m_position, &ours.m_position, sizeof(Vec3)), 0) << client.m_tick - first;
    ASSERT_EQ(std::memcmp(&theirs.m_rotation, &ours.m_rotation, sizeof(Quat)), 0) << client.m_tick - first;
    constexpr float wireStep = 0.01f;
    ASSERT_LT(Distance(client.m_localState.m_CommonStateData.m_Position, ours.m_position), wireStep);
    ++compared;
  }
  EXPECT_GE(compared, 290);  // there is a snapshot in every second tick
  EXPECT_GT(length, 20);
}

/// Whatever commands a client sends, its pawn isn't faster than others and stays in the arena.
TEST_F(SimulationTest, ForgedCommandsDontMakeAPawnFaster) {
  m_order.m_GameDuration = 100;
  m_order.m_Bots = BotSpawnMode::Disabled;  // they would push it along
  OnePlayerMatch match(*this);
  TestClient& client = match.m_client;
  match.Run(6);
  client.SendVersion();
  match.Run(6);
  client.SendLoaded();
  match.Run(120);

  Random random;
  const auto any = [&](float max) { return random.Int(0, 3) > 0 ? random.Float(-max, max) : 0; };
  ControlInputMessageData message;
  float farthest = 0;
  for (int i = 0; i < 60 * 60; ++i) {
    for (ControlInputClass& command : message.m_ControlInputs) {
      command.m_ClientTick = client.m_tick + random.Int(-10, 200);
      command.m_ButtonStateArray = int32_t(random.Bits());
      if (i % 40 > 0) continue;  // each random command is held for a while
      command.m_CameraForward = {any(1), any(1), any(1)};
      command.m_CameraUp = {any(1), any(1), any(1)};
      command.m_RawInput = {any(3), any(3)};
    }
    client.Send(ZanterMessageGroupIds::C2S_CONTROLLER_INPUTS, message);
    const Vec3 before = match.Record().m_position;
    match.Run(1);
    const Vec3 position = match.Record().m_position;
    ASSERT_TRUE(Abs(position.x) < 20 && Abs(position.z) < 20 && position.y > -0.1f && position.y < 5) << i;
    farthest = Max(farthest, Distance(Vec3{before.x, 0, before.z}, {position.x, 0, position.z}));
  }
  EXPECT_GT(farthest, 0.05f);
  EXPECT_LT(farthest, 6.1f / 60);
}

TEST_F(SimulationTest, WithoutZonesBotsSkateAllOverTheArena) {
  Match match(m_tables, m_order);
  match.SetUp({});
  match.Scores().Zones().clear();
  match.Begin();

  std::set<std::pair<int, int>> visited;  // visited squares of 5 m, of which there are 64
  bool hasBeenOnTop = false;
  for (int32_t tick = 1; tick <= 120 * 60; ++tick) {
    match.Tick(tick, GameModeState::InFight);
    for (const auto& pawn : match.Pawns().Pawns()) {
      const Vec3 position = pawn->m_position;
      ASSERT_TRUE(Abs(position.x) < 20 && Abs(position.z) < 20 && position.y > -0.1f) << pawn->m_name;
      visited.emplace(int(position.x + 20) / 5, int(position.z + 20) / 5);
      hasBeenOnTop |= Abs(position.x) < 2 && Abs(position.z) < 2 && position.y > 0.9f;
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
    Match match(m_tables, m_order);
    match.SetUp({});
    match.Begin();
    const Referee& referee = match.Scores();

    int captures = 0, ticksTogether = 0;
    std::vector<uint8_t> owners(3, Zone::Nobody);
    for (int32_t tick = 1; tick <= 300 * 60; ++tick) {
      match.Tick(tick, GameModeState::InFight);
      ticksTogether += NearestTwo(match.Pawns()) < 0.5f;
      for (size_t i = 0; i < owners.size(); ++i) {
        const uint8_t owner = referee.Zones()[i].Owner();
        captures += std::exchange(owners[i], owner) != owner;
      }
    }
    EXPECT_GT(captures, 20) << seed;
    EXPECT_LT(ticksTogether, 120) << seed;  // out of 18,000 ticks
    EXPECT_GT(referee.BestScore(), 10) << seed;
  }
}

}  // namespace
