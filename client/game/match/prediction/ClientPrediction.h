#pragma once
#include "base/math/FloatRollingAverage.h"
#include "client/game/match/prediction/ClientPerformanceTracker.h"
#include "engine/event/Event.h"
#include "shared/netcode/messages/pawn/ProtoStateLocalMessageData.h"
#include "shared/pawn/prediction/PawnPredictionContext.h"

namespace Zanter {

class MatchClocks;
class ProtoNetworkComponent;

/// Simulates the player's own pawn ahead of the server. Compares the state predicted for a tick with the server's state
/// of that tick. Small errors are ignored; after a large one, the pawn is reset to the server's state and the commands
/// since then are simulated again.
class ClientPrediction {
public:
  /// The data of one frame that prediction needs.
  struct Frame {
    float m_duration;                                  // seconds
    int64_t m_milliseconds;                            // time of the match clock
    int32_t m_previousServerTick, m_serverTick;        // tick of the last applied snapshot: before this frame, and now
    int32_t m_previousPredictedTick, m_predictedTick;  // tick of the predicted time: before this frame, and now
    int32_t m_serverInputTick;                         // tick of the newest command that the server has received
    float m_timeSinceSnapshot, m_ping;                 // milliseconds
    bool m_isRunning;                                  // while false, the pawn doesn't move and no statistics are kept
  };

  // These events are static, so that they can be measured across matches. They aren't raised before the match runs.
  // Raised with the error of each comparison, in percent of the tolerance in the settings
  static inline Event<float> OnRecordPredictionErrorPercent;
  // Raised with the length of a series of consecutive rollbacks when it has ended
  static inline Event<int> OnConsecutiveRollback;

  /// Applies the server's state of the player's own pawn from a snapshot. If the pawn is predicted, this leaves the
  /// predicted values unchanged, and the next Update compares them.
  void ReceiveState(ProtoNetworkComponent& localPawn, const ProtoStateLocalMessageData& state, int32_t serverTick);
  /// Simulates the pawn up to the tick before the predicted one; the command of the predicted tick is still being
  /// collected. Returns false if the client is too slow to keep up and should leave the match.
  [[nodiscard]] bool Update(ProtoNetworkComponent& localPawn, MatchClocks& clocks, const Frame& frame);

  int TotalRollbacks() const { return m_TotalRollbacks; }

private:
  static bool IsPredictionAllowed(const ProtoNetworkComponent& localPawn, const Frame& frame);
  /// Returns true if the pawn was rolled back.
  bool CheckPrediction(ProtoNetworkComponent& localPawn, MatchClocks& clocks, const Frame& frame);
  float MeasureErrorPercent(const ProtoNetworkComponent& localPawn, const Frame& frame);
  void LogAverageError(float frameDuration);
  void PerformFullServerStateRollback(bool isForced, ProtoNetworkComponent& localPawn, MatchClocks& clocks,
                                      const Frame& frame);
  void PredictNewWorldState(ProtoNetworkComponent& localPawn, MatchClocks& clocks, const Frame& frame) const;

  ProtoStateLocalMessageData m_LastReceivedStateFromServer;
  bool m_HasNewState = false;  // since the last frame
  PawnPredictionContext m_PawnPredictionContext;
  FloatRollingAverage m_AveragePredictionDiffPercent{120};
  ClientPerformanceTracker m_PerformanceTracker;
  int m_ConsecutiveRollbacks = 0, m_TotalRollbacks = 0;
  int m_RollbacksSkipped = 0;                 // frames since the last rollback
  float m_PredictionErrorPercentLogTime = 0;  // seconds since the average error was last logged
};

}  // namespace Zanter
