#pragma once
#include "shared/netcode/ticks/GameTime.h"

namespace Zanter {

/// The times of a client's match. The player's own pawn runs ahead of the server, so that its commands are there in
/// time. Everything else is shown a little in the past, so that there is mostly a next state to glide to.
class MatchClocks {
public:
  static constexpr int32_t ServerTickRate = 60;

  /// What is known of the server, before this frame's snapshot is applied.
  struct Server {
    int32_t m_lastAppliedTick;
    int32_t m_lastReceivedInputTick;  // the newest command that it had
    float m_delay;                    // seconds from a command to the snapshot that shows it
  };
  /// Follows the server with the predicted time by running a little faster or slower. True when it was so far off that
  /// it had to jump.
  bool AdvancePredicted(float frameDuration, const Server& server);
  /// The same without prediction: all commands are taken as they come.
  void AdvanceUnpredicted(float frameDuration);
  void AdvanceRender(float frameDuration, int32_t lastAppliedTick);

  /// Whoever is simulated reads the command time. It stands at the end of that tick.
  void SimulateTick(int32_t tick, int ticksAtOnce = 1) {
    m_CommandTime.SetTime(tick, m_PredictedTime.TickInterval() * float(ticksAtOnce));
  }

  GameTime m_PredictedTime{ServerTickRate}, m_RenderTime{ServerTickRate}, m_CommandTime{ServerTickRate};

private:
  void AdjustPredictionTime(float frameDuration);

  float m_FrameTimeScale = 1;
};

}  // namespace Zanter
