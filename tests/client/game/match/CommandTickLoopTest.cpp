#include "client/game/match/prediction/CommandTickLoop.h"

#include "client/game/netcode/connection/NotificationManager.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/startup/boot/VersionStampData.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "engine/content/Content.h"
#include "shared/match/data/ArenaStartConfig.h"
#include "shared/match/data/GameStartConfig.h"
#include "shared/netcode/messages/session/VersionMessageData.h"
#include "tests/client/game/match/PredictedPawn.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::ElementsAre;

namespace {

/// A command tick loop without a client. The server only sends snapshots, in which the player's skater is further
/// ahead.
class CommandTickLoopTest : public PredictedPawn, protected CommandTickLoop::IMatch {
protected:
  CommandTickLoopTest() { m_loop.StartClock(); }

  void Receive(int32_t serverTick) {
    GameStateMessageData state;
    state.m_ProtoStateLocalMessageData.m_CommonStateData.m_Position = {0, 0, DistanceAtServer(serverTick)};
    // The server has the right number of commands in advance.
    state.m_ProtoStateLocalMessageData.m_LastServerReceivedInputTick = serverTick + 10;
    VersionMessageData token;
    ZanterPacketWriter& packet = m_connection.Writer();
    packet.Clear();
    state.Write(packet, serverTick, {{}, token, {}, {}});
    m_loop.ReceiveServerGameState(packet.Pack(), m_now);
  }
  void Frame(double seconds = 1.0 / 60) {
    m_now += seconds;
    m_loop.MeasureFrame(m_now);
    m_loop.ClientCommandTick(*m_localPawn, m_now);
  }
  static float DistanceAtServer(int32_t tick) { return 50 + float(tick) * s_step; }
  int32_t PredictedTick() const { return m_loop.Clocks().m_PredictedTime.m_tick; }

  bool IsRunning() const override { return true; }
  void InterpolateNetworkObjects(const GameTime& renderTime) override { m_shownTick = renderTime.m_tick; }
  void TickUnpredictedPawns(const GameTime& predictedTime) override { m_ticks.push_back(predictedTime.m_tick); }
  void ReceiveProtoStateMessageData(const ProtoStateRemoteMessageData&) override {}
  void ReadToken(ZanterPacketReader& packet) override { VersionMessageData().Serialize(packet); }
  void ApplyState(const RespawnMessageData&) override {}
  bool AreManagersInitialized() const override { return false; }
  void ReadAndApplyNetworkObjectMessageData(ZanterPacketReader&) override {}
  void ReadAndApplyNetworkNotifications(ZanterPacketReader&) override {}

  Content m_content{"/no/content"};
  ArenaStartConfig m_config;
  GameStartConfig m_player;
  NotificationManager m_notifications;
  LaunchCommandLineParams m_options;
  VersionStampData m_version{m_options};
  ZanterNetworkManager m_connection{{(m_match.m_world.Provide(m_content), m_match.m_world),
                                     m_config,
                                     m_player,
                                     m_notifications,
                                     m_options,
                                     m_version,
                                     {}}};
  CommandTickLoop m_loop{*this, m_connection};
  double m_now = 1;
  int32_t m_shownTick = 0;
  std::vector<int32_t> m_ticks;  // ticks in which the pawns without prediction were updated
};

TEST_F(CommandTickLoopTest, ThePlayersPawnIsAheadOfItsPositionOnTheServer) {
  for (int32_t tick = 1; tick <= 60; ++tick) {
    Receive(tick);
    Frame();
  }
  EXPECT_GT(PredictedTick(), 66);
  EXPECT_NEAR(DistanceCovered(), DistanceAtServer(PredictedTick() - 1),
              0.25f);  // errors below this limit aren't corrected
  EXPECT_EQ(m_localPawn->Prediction()->GetBufferedCommandRange().second, PredictedTick());
  EXPECT_LT(m_shownTick, 60);
}

/// The frame rate can be lower or higher than the 60 ticks per second of the server.
TEST_F(CommandTickLoopTest, PawnsWithoutPredictionTickOnceInAFrameWithANewTick) {
  const auto ticksOf = [&](double frame, int frames) {
    m_ticks.clear();
    for (int i = 0; i < frames; ++i) Frame(frame);
    return m_ticks.size();
  };
  Receive(100);
  Frame();
  Frame();
  EXPECT_EQ(ticksOf(1.0 / 20, 1), 1u);
  EXPECT_EQ(ticksOf(1.0 / 240, 8), 2u);
}

/// At low frame rates, each snapshot is many ticks ahead of the last one. The player can only act if the predicted time
/// is ahead of it nevertheless.
TEST_F(CommandTickLoopTest, ThePredictedTimeIsAheadAtAnyFrameRate) {
  int32_t serverTick = 0;
  for (const int32_t ticksPerFrame : {1, 6, 20, 60}) {
    for (int frame = 0; frame < 5; ++frame) {
      serverTick += ticksPerFrame;
      Receive(serverTick);
      Frame(ticksPerFrame / 60.0);
      EXPECT_GT(PredictedTick(), serverTick) << ticksPerFrame;
    }
  }
}

/// The first synchronization of the clock counts as a jump.
TEST_F(CommandTickLoopTest, ReportsTheNumberOfConsecutiveClockJumps) {
  std::vector<int> reported;
  CommandTickLoop::OnConsecutiveTimeCatchUp.Add(Bind(this, [&](int jumps) { reported.push_back(jumps); }));
  for (const int32_t tick : {100, 200, 201, 202}) {
    Receive(tick);
    Frame();
  }
  CommandTickLoop::OnConsecutiveTimeCatchUp.RemoveAllOf(this);
  EXPECT_THAT(reported, ElementsAre(3));
}

}  // namespace
