#pragma once
#include "shared/netcode/messages/pawn/ControlInputMessageData.h"
#include "shared/netcode/ticks/TickStateControlInputBuffer.h"
#include "shared/pawn/prediction/PawnPredictionContext.h"
#include "shared/pawn/prediction/PredictedStateBuffer.h"

#include <utility>

namespace Zanter {

class PawnProto;

/// Lets the player's own pawn run ahead of the server: keeps its commands and what came of them, compares that with the
/// server's word, and plays commands again after a correction. The match decides when. Everything is made once, when
/// the player gets the pawn.
class PawnPrediction {
public:
  static constexpr int CommandClientBufferSize = 32;
  /// So many ticks are played again at most.
  static constexpr int MaxSimulationsInOneTick = 120;

  explicit PawnPrediction(PawnProto& pawn) : m_PawnProto(pawn) {}

  /// Keeps the pawn's present command as that of a tick. A gap in the ticks starts anew.
  void StoreCommand(int32_t tick, int32_t lastAppliedServerTick);
  /// Keeps where the pawn is now as the result of a tick.
  void StorePredictedState(int32_t tick, int32_t lastAppliedServerTick);
  /// Writes the newest commands to the end of the message. Earlier places are marked as empty.
  void FillPendingCommands(ControlInputMessageData& message) const;

  /// How wrong the prediction was: 1 is as much as the settings allow. Tells the context why.
  float GetWorstCriticalPredictionErrorPercent(const ProtoStateLocalMessageData& serverState, int32_t serverTick,
                                               PawnPredictionContext& context) const;
  /// Adds what no snapshot tells to the server's state of a tick, for a rollback to it.
  void CompleteServerState(ProtoStateLocalMessageData& serverState, int32_t serverTick) const;
  void RemoveOldPredictedTicks(int32_t oldestTickToRemove) { m_PredictedStates.RemoveTicks(oldestTickToRemove); }
  /// Plays a tick again, with the command that it had. A suspended pawn stays where it is, as in every other tick.
  void Resimulate(const GameTime& commandTime, int32_t lastAppliedServerTick);

  // Of the stored commands; -1 without any
  /// The first and the last tick.
  std::pair<int32_t, int32_t> GetBufferedCommandRange() const {
    return {m_InputBuffer.FirstTick(), m_InputBuffer.LastTick()};
  }

private:
  static int PredictionBufferSize();
  ControlInputClass StampedCommand(int32_t tick, int32_t lastAppliedServerTick) const;
  ControlInputClass FindCommand(int32_t tick) const;
  void LaunchAbilities(int32_t tick);

  PawnProto& m_PawnProto;
  TickStateControlInputBuffer m_InputBuffer{CommandClientBufferSize};
  PredictedStateBuffer m_PredictedStates{PredictionBufferSize()};
  ProtoStateLocalMessageData m_LocalProtoState;  // filled before it is stored
};

}  // namespace Zanter
