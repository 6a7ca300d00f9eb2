#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/match/root/GameManager.h"
#include "engine/input/Input.h"
#include "engine/input/InputScript.h"
#include "tests/scenarios/LocalMatch.h"

using namespace Zanter;

namespace {

/// A player skates back and forth on flat ground, alone. The round trip takes 80 ms, and the server does things that
/// the client can't predict.
struct CorrectionsTest : testing::Test {
  void SetUp() override {
    m_match.m_memory.SetQuality({.m_latency = 0.04});
    m_match.Serve({.m_Arena = "Map_Yard",
                   .m_Players = {{}},
                   .m_Bots = BotSpawnMode::Disabled,
                   .m_SimulationLevel = Server::SimulationLevel::Movement});
    ASSERT_TRUE(m_match.Join());
    m_match.m_client.GetWorld().Get<Input>()->AddSource(m_player);
    const Vec3 start = PawnNode().Position();
    ASSERT_TRUE(m_match.RunUntil([&] { return Distance(PawnNode().Position(), start) > 1; }, 10));
    m_match.Run(2);
  }
  GameManager& Root() { return *Main::Instance->GameManager(); }
  Node& PawnNode() { return Root().LocalPawnProto()->GetNode(); }
  Vec3 Visual() { return Root().LocalPawnProto()->ProtoBB().CurrentProtoVisual()->Position(); }
  int RollbacksIn(double seconds) {
    const int before = Root().Prediction().TotalRollbacks();
    m_match.Run(seconds);
    return Root().Prediction().TotalRollbacks() - before;
  }
  static std::string ToAndFro() {
    std::string script = "0 D down\n";
    for (int i = 1; i < 60; i += 2)
      script += Format("{0} {1} up\n{0} {2} down\n", i, i % 4 == 1 ? "D" : "A", i % 4 == 1 ? "A" : "D");
    return script;
  }

  InputScript m_player{ToAndFro()};
  LocalMatch m_match;
};

TEST_F(CorrectionsTest, EachFaultCausesAsFewCorrectionsAsPossible) {
  const struct {
    const char* m_fault;
    int m_min, m_max;  // expected number of rollbacks in the first four seconds
    bool m_calmsDown;
  } cases[] = {
      {"push 0.2", 0, 0, true}, {"push 1", 1, 1, true},      {"root 1", 2, 6, true},  {"stall 0.6", 1, 2, true},
      {"stall 3", 1, 2, true},  {"speed 1.2", 8, 20, false}, {"speed 1", 0, 1, true},
  };
  for (const auto& test : cases) {
    m_match.m_server->Trigger(test.m_fault);
    const int rollbacks = RollbacksIn(4);
    EXPECT_TRUE(rollbacks >= test.m_min && rollbacks <= test.m_max) << test.m_fault << ": " << rollbacks;
    EXPECT_EQ(RollbacksIn(2) == 0, test.m_calmsDown) << test.m_fault;
  }
}

/// The computer may be busy for a moment. The clock of the predicted ticks must not jump then.
TEST_F(CorrectionsTest, ALongFrameCausesNoCorrection) {
  m_match.m_memory.SetQuality({});
  m_match.Run(2);
  for (int tick = 0; tick < 9; ++tick) {  // only the server runs
    m_match.m_client.GetClock().Sleep(1.0 / 60);
    m_match.m_server->Step();
  }
  EXPECT_EQ(RollbacksIn(1), 0);
}

/// Snapshots round positions. If a pawn stands on the very edge of a platform, its rounded position can be beside it.
TEST_F(CorrectionsTest, APawnThatStandsOnAnEdgeIsNotCorrected) {
  m_match.m_memory.SetQuality({.m_latency = 0.15});
  Server::Skater& skater = m_match.m_server->GetMatch().GetSimulation()->Skaters().front();
  skater.m_isRooted = true;
  // Distances from the edge to the centre of the pawn, whose radius is 0.35 m.
  for (const float overhang : {0.2f, 0.3456f, 0.3472f, 0.349f}) {
    skater.Teleport({4 + overhang, 1, 2});  // the raised middle of the yard ends at x = 4
    m_match.Run(2);
    ASSERT_GT(skater.Position().y, 0.5f) << overhang;
    EXPECT_EQ(RollbacksIn(1), 0) << overhang;
  }
}

/// The pawn is corrected immediately, and the visible skater moves smoothly to its new position.
TEST_F(CorrectionsTest, ACorrectionIsSmoothed) {
  m_match.m_server->Trigger("push 1");
  const auto gap = [&] { return Distance(Visual(), PawnNode().Position()); };
  EXPECT_TRUE(m_match.RunUntil([&] { return gap() > 0.5f; }, 1));
  constexpr float oneTick = 6.0f / 60;  // the visible skater is always on its way to the position of the last tick
  int frames = 0;
  for (Vec3 before = Visual(); gap() > oneTick + 0.02f && frames < 60; ++frames) {
    m_match.Frame();
    EXPECT_LT(Distance(Visual(), before), 0.3f) << frames;
    before = Visual();
  }
  EXPECT_GT(frames, 5);
  EXPECT_LT(frames, 40);
}

}  // namespace
