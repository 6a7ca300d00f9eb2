#include "base/utils/LayerInfo.h"
#include "shared/pawn/movement/NaiveReplicaMovementSystemHandler.h"
#include "tests/common/LogCapture.h"
#include "tests/shared/pawn/SimulationFixture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Zanter;
using testing::HasSubstr;

namespace {

/// Records its name for each call.
class Recorder final : public BaseHandler {
public:
  Recorder(HandlerID id, std::string& calls, std::string name = "")
      : m_id(id), m_calls(calls), m_name(std::move(name)) {}
  HandlerID GetHandlerID() const override { return m_id; }
  HandlerUpdateType GetUpdateType() const override { return HandlerUpdateType::Update | HandlerUpdateType::LateUpdate; }
  void OnUpdate(float, PawnContext&) override { m_calls += m_name + "update "; }
  void OnLateUpdate(float) override { m_calls += "late "; }
  void OnCommandTick(const GameTime&, PawnContext&) override { m_calls += "tick "; }
  void OnGiveControl() override { m_calls += "control "; }
  void OnDestroying() override { m_calls += "end"; }

private:
  void OnInitialize(PawnProto&) override { m_calls += "begin "; }

  const HandlerID m_id;
  std::string& m_calls;
  const std::string m_name;
};

TEST(PawnProtoTest, CallsItsHandlersAndAcceptsOneForEachId) {
  SimulationFixture match;
  std::string calls, unused;
  {
    const auto pawn = match.MakePawn();
    pawn->RegisterHandler(std::make_unique<Recorder>(HandlerID::Camera, calls));
    LogCapture log;
    pawn->RegisterHandler(nullptr);
    pawn->RegisterHandler(std::make_unique<Recorder>(HandlerID::Count, unused));
    pawn->RegisterHandler(std::make_unique<Recorder>(HandlerID::Physics, unused));
    EXPECT_THAT(log.Lines(), HasSubstr("Registering invalid BaseHandler"));
    EXPECT_THAT(log.Lines(), HasSubstr("Registering Handler with invalid ID 13"));
    EXPECT_THAT(log.Lines(), HasSubstr("Handler Physics was already registered "));
    pawn->GiveControl(true);
    match.Run(*pawn, 1);
    pawn->OnUpdateInterface(0);
    pawn->OnLateUpdateInterface(0);
  }
  EXPECT_EQ(calls, "begin control update late end");
  EXPECT_EQ(unused, "");
}

TEST(PawnProtoTest, ReplacesAHandlerByOneWithTheSameId) {
  SimulationFixture match;
  std::string calls, unused;
  {
    const auto pawn = match.MakePawn();
    pawn->RegisterHandler(std::make_unique<Recorder>(HandlerID::Camera, unused));
    pawn->RegisterHandler(std::make_unique<Recorder>(HandlerID::UI, calls, "later "));
    BaseHandler* const camera = pawn->GetHandler(HandlerID::Camera);
    calls.clear();
    LogCapture log;
    pawn->ReplaceHandler(camera, nullptr);
    pawn->ReplaceHandler(nullptr, std::make_unique<Recorder>(HandlerID::Camera, calls));
    EXPECT_EQ(log.Lines(), "");
    pawn->ReplaceHandler(&pawn->MovementSystemHandler(), std::make_unique<Recorder>(HandlerID::Animation, calls));
    EXPECT_THAT(log.Lines(), HasSubstr("Trying to to replace a MovementSystem Handler with a Animation Handler"));
    Recorder stranger(HandlerID::Death, calls);
    pawn->ReplaceHandler(&stranger, std::make_unique<Recorder>(HandlerID::Death, calls));
    EXPECT_THAT(log.Lines(), HasSubstr("Trying to replace a handler that was not registered"));
    EXPECT_EQ(calls, "");

    pawn->ReplaceHandler(camera, std::make_unique<Recorder>(HandlerID::Camera, calls));
    EXPECT_EQ(unused, "begin end");
    pawn->OnUpdateInterface(0);
  }
  EXPECT_EQ(calls, "begin update later update endend");
}

TEST(PawnProtoTest, FallsFromTheMapBelowItsPlayableSpace) {
  SimulationFixture match;
  const auto pawn = match.MakePawn();
  pawn->GetNode().SetPosition({0, -30, 0});
  EXPECT_FALSE(pawn->IsFallingFromMap());  // the lower end of the map is unknown
  match.m_playableSpace = Bounds::Around({}, {50, 20, 50});
  EXPECT_TRUE(pawn->IsFallingFromMap());
  pawn->GetNode().SetPosition({0, 5, 0});
  EXPECT_FALSE(pawn->IsFallingFromMap());
}

TEST(PawnProtoTest, MovesByItsPlayersCommandsOnceItHasControl) {
  SimulationFixture match;
  const auto pawn = match.MakePawn(std::make_unique<AppliedMovementSystemHandler>());
  pawn->m_ControlInput.m_RawInput = {0, 1};
  pawn->GiveControl(false);
  match.Run(*pawn, 60);
  EXPECT_FLOAT_EQ(pawn->GetNode().Position().z, 0);
  pawn->GiveControl(true);
  match.Run(*pawn, 60);
  EXPECT_NEAR(pawn->GetNode().Position().z, 6, 0.01f);
}

TEST(PawnProtoTest, UnknownSettingsAreIgnored) {
  SimulationFixture match;
  LogCapture log;
  SpawnInfoMessageData spawnInfo;
  spawnInfo.m_pawnSettingsOverrideID = 5;
  const auto pawn = match.MakePawn(std::make_unique<AppliedMovementSystemHandler>(), spawnInfo);
  EXPECT_EQ(&pawn->Settings(), &match.m_settings);
  EXPECT_THAT(log.Lines(), HasSubstr("There are no pawn settings with id 5"));

  match.m_descriptor.m_PawnSettings = nullptr;
  EXPECT_THROW(match.MakePawn(), std::invalid_argument);
}

TEST(PawnProtoTest, RemotePawnsHaveTheCollisionLayerOfTheServer) {
  SimulationFixture match;
  const auto pawn = match.MakePawn(std::make_unique<NaiveReplicaMovementSystemHandler>());
  ProtoStateRemoteMessageData state;
  state.m_CollisionLayer = CollisionLayer::Death;
  pawn->LoadProtoState(state, 1);
  EXPECT_EQ(pawn->GetNode().Layer(), LayerInfo::DeathLayerID);
  LogCapture log;
  state.m_CollisionLayer = CollisionLayer(3);
  state.m_CameraForward = Vec3::Right;
  pawn->LoadProtoState(state, 2);
  pawn->LoadProtoState(state, 3);
  EXPECT_EQ(pawn->GetNode().Layer(), LayerInfo::DeathLayerID);
  EXPECT_EQ(pawn->m_ControlInput.m_CameraForward, Vec3::Right);
  EXPECT_EQ(log.Lines(), "GAMEPLAY - 3 not handled by CollisionLayerToLayerId()\n");
}

TEST(PawnProtoTest, BotsWithoutABehaviourDontCountAsPlayers) {
  SimulationFixture match;
  BehaviorData bot, npc;
  npc.m_AgentType = AgentType::NPC;
  match.m_tables.m_BehaviorData = AssetIds<BehaviorData>({&bot, &npc});
  const struct {
    bool m_isBot;
    int m_behaviour;
    bool m_isPlayer;
  } table[] = {{false, -1, true}, {true, -1, false}, {true, 0, true}, {true, 1, false}, {true, 2, false}};
  for (const auto& [isBot, behaviour, isPlayer] : table) {
    SpawnInfoMessageData spawnInfo;
    spawnInfo.m_isReplacementBot = isBot;
    spawnInfo.m_behaviorDataID = behaviour;
    const auto pawn = match.MakePawn(std::make_unique<AppliedMovementSystemHandler>(), spawnInfo);
    EXPECT_EQ(pawn->IsPlayerOrPlayerReplacement(), isPlayer) << isBot << behaviour;
  }
}

}  // namespace
