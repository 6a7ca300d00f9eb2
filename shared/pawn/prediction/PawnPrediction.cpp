#include "shared/pawn/prediction/PawnPrediction.h"

#include "base/settings/Settings.h"
#include "engine/log/ProfileScope.h"
#include "shared/pawn/core/PawnProto.h"

#include <algorithm>

namespace Zanter {

/// Large enough for all ticks that may be simulated again, and for the few that are added in a frame.
int PawnPrediction::PredictionBufferSize() {
  return std::max(MaxSimulationsInOneTick + 8, Settings::Client::PredictionBufferSize.Value());
}

ControlInputClass PawnPrediction::CommandOf(int32_t tick) const {
  ControlInputClass command = m_PawnProto.m_ControlInput;
  command.m_ClientTick = tick;
  return command;
}

void PawnPrediction::StoreCommand(int32_t tick, int32_t lastAppliedServerTick) {
  m_PawnProto.m_ControlInput.m_AckknowledgedServerTick = lastAppliedServerTick;
  const ControlInputClass command = CommandOf(tick);
  const int32_t last = m_InputBuffer.LastTick();
  if (tick == last) return m_InputBuffer.Set(command, tick);
  if (tick != last + 1) {
    m_InputBuffer.Clear();
    Logs::LogVerbose(Logs::Cat::PREDICTION, "Trying to store tick:{0} but last buffer tick is:{1}. Clearing buffer",
                     tick, last);
  }
  m_InputBuffer.Add(command, tick);
}

void PawnPrediction::UseCommandOf(int32_t tick) const { m_InputBuffer.TryGetValue(tick, m_PawnProto.m_ControlInput); }

void PawnPrediction::StorePredictedState(int32_t tick) {
  const ProfileScope scope("ProtoNetworkComponentClient.StorePredictedState");
  ProtoStateLocalMessageData& state = m_LocalProtoState;
  state.m_LastCommandTickUsedByServer = m_PawnProto.m_ControlInput.m_ClientTick;
  state.m_TargetID = m_PawnProto.Context().m_TargetID;
  state.m_CommonStateData.m_ProtoNetworkId = m_PawnProto.NetworkID();
  state.m_CommonStateData.m_NormalizedVelocity = m_PawnProto.MovementSystemHandler().GetNormalizedVelocity();
  m_PawnProto.FillPredictedProtoState(state);
  m_PredictedStates.SetOrAdd(tick, state, CommandOf(tick));
}

void PawnPrediction::FillPendingCommands(ControlInputMessageData& message) const {
  int32_t tick = m_InputBuffer.LastTick();
  for (size_t i = message.m_ControlInputs.size(); i-- > 0; --tick) {
    ControlInputClass& command = message.m_ControlInputs[i];
    const bool isStored = m_InputBuffer.Size() > 0 && m_InputBuffer.TryGetValue(tick, command);
    if (!isStored) command.m_ClientTick = GameTime::InvalidTick;
  }
}

float PawnPrediction::GetWorstCriticalPredictionErrorPercent(const ProtoStateLocalMessageData& serverState,
                                                             int32_t serverTick, PawnPredictionContext& context) const {
  const PredictedStateBuffer::PredictedState* predicted = m_PredictedStates.Find(serverTick);
  if (!predicted) {
    context.ReportMissingPrediction();
    return 1;
  }
  const ProtoStateLocalMessageData& state = predicted->m_PredictedPawnState;
  const int32_t ability = m_PawnProto.AbilitySystem().EvaluateRollbackingAbility(serverState, state);
  if (ability != -1) {
    context.ReportAbilityError(ability);
    return 1;
  }
  const float distance = Distance(state.m_CommonStateData.m_Position, serverState.m_CommonStateData.m_Position);
  const float error = distance / Settings::Client::PredictedMovementMaxDiffPercent.Value();
  if (!(error > 0)) return 0;
  context.ReportMovementError(error);
  return error;
}

void PawnPrediction::CompleteServerState(ProtoStateLocalMessageData& serverState, int32_t serverTick) const {
  const PredictedStateBuffer::PredictedState* predicted = m_PredictedStates.Find(serverTick);
  if (predicted) serverState.CopyUnreplicatedFrom(predicted->m_PredictedPawnState);
}

/// Starts the abilities that the command triggers. During the first simulation the brain does this, but it isn't called
/// again for a repeated tick. A tick without a prediction uses the current launch table.
void PawnPrediction::LaunchAbilities(int32_t tick) {
  const PredictedStateBuffer::PredictedState* before = m_PredictedStates.Find(tick);
  AbilitySystemHandler& abilities = m_PawnProto.AbilitySystem();
  const AbilityLaunchTable* table =
      before ? before->m_PredictedPawnState.m_Unreplicated.m_LaunchTable : abilities.LaunchTable();
  if (table) abilities.LaunchAbilities(*table, m_PawnProto.m_ControlInput);
}

ControlInputClass PawnPrediction::FindCommand(int32_t tick) const {
  ControlInputClass command;
  if (m_InputBuffer.Size() > 0 && m_InputBuffer.TryGetValue(tick, command)) return command;
  if (const PredictedStateBuffer::PredictedState* state = m_PredictedStates.Find(tick)) {
    return state->m_InputUsedForPrediction;
  }
  Logs::LogInfo(Logs::Cat::PREDICTION, "Missing inputs for frame {0} when resimulating. Using default inputs.", tick);
  command.ResetAll();
  return command;
}

void PawnPrediction::Resimulate(const GameTime& commandTime) {
  const ProfileScope scope("ProtoNetworkComponentClient.Resimulate");
  m_PawnProto.m_ControlInput = FindCommand(commandTime.m_tick);
  if (!m_PawnProto.IsSuspended()) {
    LaunchAbilities(commandTime.m_tick);
    m_PawnProto.OnCommandTickInterface(commandTime);
  }
  StorePredictedState(commandTime.m_tick);
}

}  // namespace Zanter
