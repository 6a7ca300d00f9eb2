#include "client/game/match/root/GameManager.h"
#include "engine/input/Input.h"
#include "engine/input/InputScript.h"
#include "shared/netcode/messages/pawn/ControlInputMessageData.h"
#include "tests/scenarios/LocalMatch.h"

#include <map>

using namespace Zanter;

namespace {

/// Skates alone for a minute with a slow connection. From time to time, a button is pressed that starts nothing.
class HighLatencyMatch {
public:
  HighLatencyMatch(int frameRate, double loss) : m_match({.m_frameTime = 1.0 / frameRate}), m_frameRate(frameRate) {
    m_match.m_memory.SetQuality({.m_latency = 0.08, .m_loss = loss});
    m_match.Serve({.m_Arena = "Map_Yard",
                   .m_Players = {{}},
                   .m_Bots = BotSpawnMode::Disabled,
                   .m_SimulationLevel = Server::SimulationLevel::Movement,
                   .m_Pace = Server::Pace::Test,
                   .m_GameDuration = 100});
    m_match.m_transport->Events().Add(Bind<&HighLatencyMatch::OnEvent>(this));
    EXPECT_TRUE(m_match.Join());
    m_match.AddLookPad();
    EXPECT_TRUE(m_match.RunUntil([] { return Main::Instance->GameManager()->GameMode()->IsInGame(); }));
    m_match.m_client.GetWorld().Get<Input>()->AddSource(m_player);
    Follow(2);
    const int before = Prediction().TotalRollbacks();
    Follow(58);
    m_rollbacks = Prediction().TotalRollbacks() - before;
    const GameManager& root = *Main::Instance->GameManager();
    m_lead = root.Clocks().m_PredictedTime.m_tick - root.LastAppliedServerTick();
  }
  ~HighLatencyMatch() { m_match.m_transport->Events().RemoveAllOf(this); }

  int32_t m_lead = 0;        // number of ticks that the prediction is ahead
  int m_rollbacks = 0;       // number of rollbacks after the first two seconds
  std::vector<Vec3> m_path;  // position on the server after each second
  // Whether the button was pressed in each tick, according to the last command that the server received.
  std::map<int32_t, bool> m_presses;
  int CountPresses() const {
    bool isDown = false;
    int count = 0;
    for (const auto& [tick, isPressed] : m_presses) count += !std::exchange(isDown, isPressed) && isPressed;
    return count;
  }

private:
  const ClientPrediction& Prediction() const { return Main::Instance->GameManager()->Prediction(); }
  Vec3 ServerPosition() const { return m_match.m_server->Pawns().Pawns()[0]->m_position; }
  void Follow(int seconds) {
    for (; seconds > 0; --seconds) {
      for (int frame = 0; frame < m_frameRate; ++frame) m_match.Frame();
      m_path.push_back(ServerPosition());
    }
  }
  void OnEvent(const NetEvent& event) {
    if (ZanterMessageGroupIds(event.m_group) != ZanterMessageGroupIds::C2S_CONTROLLER_INPUTS) return;
    EXPECT_TRUE(m_commands.Read(event.m_bytes, m_reader));
    for (const ControlInputClass& command : m_commands.m_ControlInputs) {
      if (command.m_ClientTick >= 0)
        m_presses[command.m_ClientTick] = command.IsButtonPressed(ButtonType::CancelPrimaryAbility);
    }
  }

  // The times are between two frames at any frame rate.
  InputScript m_player{R"(0 W down
5.995 W up
5.995 D down
8.995 X down
8.995 D up
8.995 S down
9.045 X up
17.495 S up
17.495 A down
19.995 X down
20.045 X up
20.095 X down
20.145 X up
21.495 W down
22.495 A up
26.495 W up
26.495 D down
28.995 D up
28.995 S down
36.995 S up
36.995 A down
38.495 A up
38.495 W down
39.995 X down
40.045 X up
44.995 A down
47.995 W up
49.995 S down
54.995 A up)"};
  LocalMatch m_match;
  const int m_frameRate;
  ZanterPacketReader m_reader{250};
  ControlInputMessageData m_commands;
};

/// Client and server agree all the time. The frame rate only affects how soon the client receives the input.
TEST(HighLatencyTest, TheFrameRateDoesntAffectTheMovement) {
  std::vector<Vec3> path;
  for (const int rate : {30, 60, 144}) {
    for (const double loss : {0.0, 0.05}) {
      const HighLatencyMatch match(rate, loss);
      EXPECT_LE(match.m_rollbacks, loss > 0 ? 5 : 0) << rate << " " << loss;
      EXPECT_TRUE(match.m_lead >= 7 && match.m_lead <= 35) << rate << " " << match.m_lead;
      EXPECT_EQ(match.CountPresses(), 4) << rate << " " << loss;
      if (path.empty()) path = match.m_path;
      float farthest = 0;
      for (size_t i = 0; i < path.size(); ++i) farthest = Max(farthest, Distance(path[i], match.m_path[i]));
      EXPECT_LT(farthest, 0.6f) << rate << " " << loss;
    }
  }
  float length = 0;
  for (size_t i = 1; i < path.size(); ++i) length += Distance(path[i - 1], path[i]);
  EXPECT_GT(length, 100);
}

}  // namespace
