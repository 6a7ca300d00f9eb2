#pragma once
#include "shared/netcode/messages/pawn/ControlInputMessageData.h"
#include "shared/netcode/ticks/TickStateControlInputBuffer.h"
#include "shared/pawn/prediction/PawnPredictionContext.h"
#include "shared/pawn/prediction/PredictedStateBuffer.h"

#include <utility>

namespace Zanter {

class PawnProto;

/// Predicts the local player's pawn ahead of the server. It stores the commands and the resulting states, compares
/// these with the server's state, and simulates commands again after a correction. The match decides when to do this.
/// Created when the player gets control of the pawn, with buffers that rarely need to grow.
class PawnPrediction {
public:
  static constexpr int CommandClientBufferSize = 32;
  /// Maximum number of ticks that are simulated again in one frame.
  static constexpr int MaxSimulationsInOneTick = 120;

  explicit PawnPrediction(PawnProto& pawn) : m_PawnProto(pawn) {}

  /// Stores the pawn's current command for a tick. The command acknowledges the last applied snapshot, which decides
  /// whom the pawn touches whenever the tick is simulated. If ticks were skipped, the older commands are discarded.
  void StoreCommand(int32_t tick, int32_t lastAppliedServerTick);
  /// Gives the pawn the command that was stored for a tick. Without one, the pawn keeps its current command.
  void UseCommandOf(int32_t tick) const;
  /// Stores the pawn's current state as the prediction for a tick.
  void StorePredictedState(int32_t tick);
  /// Writes the newest commands to the end of the message, and marks the unused entries before them as empty.
  void FillPendingCommands(ControlInputMessageData& message) const;

  /// Returns the error of the prediction relative to the tolerance in the settings, so that 1 or more requires a
  /// correction. Stores the reason in `context`.
  float GetWorstCriticalPredictionErrorPercent(const ProtoStateLocalMessageData& serverState, int32_t serverTick,
                                               PawnPredictionContext& context) const;
  /// Adds the values that snapshots don't contain to the server's state, from the prediction for that tick. Needed
  /// before a rollback to it.
  void CompleteServerState(ProtoStateLocalMessageData& serverState, int32_t serverTick) const;
  void RemoveOldPredictedTicks(int32_t oldestTickToRemove) { m_PredictedStates.RemoveTicks(oldestTickToRemove); }
  /// Simulates a tick again, with the command that was stored for it. A suspended pawn doesn't move, as in any other
  /// tick.
  void Resimulate(const GameTime& commandTime);

  // Returns the first and the last tick of the stored commands, or -1 for both if there are none.
  std::pair<int32_t, int32_t> GetBufferedCommandRange() const {
    return {m_InputBuffer.FirstTick(), m_InputBuffer.LastTick()};
  }

private:
  static int PredictionBufferSize();
  ControlInputClass CommandOf(int32_t tick) const;
  ControlInputClass FindCommand(int32_t tick) const;
  void LaunchAbilities(int32_t tick);

  PawnProto& m_PawnProto;
  TickStateControlInputBuffer m_InputBuffer{CommandClientBufferSize};
  PredictedStateBuffer m_PredictedStates{PredictionBufferSize()};
  ProtoStateLocalMessageData m_LocalProtoState;  // a buffer that is filled before it is stored
};

}  // namespace Zanter
