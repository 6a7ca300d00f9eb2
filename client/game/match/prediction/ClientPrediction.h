#pragma once
#include "base/math/FloatRollingAverage.h"
#include "client/game/match/prediction/ClientPerformanceTracker.h"
#include "engine/event/Event.h"
#include "shared/netcode/messages/pawn/ProtoStateLocalMessageData.h"
#include "shared/pawn/prediction/PawnPredictionContext.h"

namespace Zanter {

class MatchClocks;
class ProtoNetworkComponent;

/// Keeps the player's own pawn ahead of the server. What was predicted for a tick is compared with the server's word
/// about it: a small error stands; after a large one the pawn goes back to where the server has it, and plays its
/// commands from there again.
class ClientPrediction {
public:
  /// A frame of the match, as far as prediction needs it.
  struct Frame {
    float m_duration;                            // seconds
    int64_t m_milliseconds;                      // of the match clock
    int32_t m_previousServerTick, m_serverTick;  // that were applied before this frame, and now
    int32_t m_previousPredictedTick, m_predictedTick;
    int32_t m_serverInputTick;          // the newest command that the server had
    float m_timeSinceSnapshot, m_ping;  // milliseconds
    bool m_isRunning;                   // before that, the pawn stands still and nothing is counted
  };

  // Process-wide, for those who measure how well clients play along. Not raised before the match runs.
  static inline Event<float> OnRecordPredictionErrorPercent;
  static inline Event<int> OnConsecutiveRollback;  // with the number of rollbacks in a row that have just ended

  /// What a snapshot tells of the player's own pawn, predicted or not.
  void ReceiveState(ProtoNetworkComponent& own, const ProtoStateLocalMessageData& state, int32_t serverTick);
  /// Brings the pawn to the tick before the predicted one, whose command is still being given. False when the client
  /// can't keep up and should leave the match.
  [[nodiscard]] bool Update(ProtoNetworkComponent& own, MatchClocks& clocks, const Frame& frame);

  int TotalRollbacks() const { return m_TotalRollbacks; }

private:
  static bool IsPredictionAllowed(const ProtoNetworkComponent& own, const Frame& frame);
  /// True when the pawn had to go back.
  bool CheckPrediction(ProtoNetworkComponent& own, MatchClocks& clocks, const Frame& frame);
  float MeasureErrorPercent(const ProtoNetworkComponent& own, const Frame& frame);
  void LogAverageError(float frameDuration);
  void PerformFullServerStateRollback(bool isForced, ProtoNetworkComponent& own, MatchClocks& clocks,
                                      const Frame& frame);
  void PredictNewWorldState(ProtoNetworkComponent& own, MatchClocks& clocks, const Frame& frame) const;

  ProtoStateLocalMessageData m_LastReceivedStateFromServer;
  bool m_HasNewState = false;  // since the last frame
  PawnPredictionContext m_PawnPredictionContext;
  FloatRollingAverage m_AveragePredictionDiffPercent{120};
  ClientPerformanceTracker m_PerformanceTracker;
  int m_ConsecutiveRollbacks = 0, m_TotalRollbacks = 0;
  int m_RollbacksSkipped = 0;                 // frames since the last one
  float m_PredictionErrorPercentLogTime = 0;  // seconds since the last summary
};

}  // namespace Zanter
