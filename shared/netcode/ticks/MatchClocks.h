#pragma once
#include "shared/netcode/ticks/GameTime.h"

namespace Zanter {

/// The clocks of a match on the client. The player's own pawn runs ahead of the server, so that its commands arrive in
/// time. Everything else is shown slightly in the past, so that there is usually a next state to interpolate to.
class MatchClocks {
public:
  static constexpr int32_t ServerTickRate = 60;

  /// The last known state of the server, before this frame's snapshot is applied.
  struct Server {
    int32_t m_lastAppliedTick;
    int32_t m_lastReceivedInputTick;  // the newest command that the server has received
    float m_delay;  // seconds from sending a command to receiving the snapshot that contains its result
  };
  /// Keeps the predicted time in step with the server by running slightly faster or slower. Returns true if the
  /// difference was so large that the time had to jump.
  bool AdvancePredicted(float frameDuration, const Server& server);
  /// Advances the predicted time at normal speed, without following the server. Used when prediction is disabled.
  void AdvanceUnpredicted(float frameDuration);
  void AdvanceRender(float frameDuration, int32_t lastAppliedTick);

  /// Sets the command time, which is read by all simulated objects, to the end of that tick.
  void SimulateTick(int32_t tick, int ticksAtOnce = 1) {
    m_CommandTime.SetTime(tick, m_PredictedTime.TickInterval() * float(ticksAtOnce));
  }

  GameTime m_PredictedTime{ServerTickRate}, m_RenderTime{ServerTickRate}, m_CommandTime{ServerTickRate};

private:
  void AdjustPredictionTime(float frameDuration);

  float m_FrameTimeScale = 1;
};

}  // namespace Zanter
