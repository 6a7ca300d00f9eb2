#include "client/game/match/prediction/ClientPrediction.h"

#include "base/settings/Settings.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "engine/log/ProfileScope.h"
#include "shared/netcode/ticks/MatchClocks.h"

#include <algorithm>
#include <utility>

namespace Zanter {
namespace {

constexpr int32_t MaxTicksWithoutSnapshot = 32;
constexpr int32_t MaxTicks = PawnPrediction::MaxSimulationsInOneTick;
constexpr int DeathSpiral = 30;                                 // number of rollbacks in a row
constexpr float m_ClientPredictionRollbackAvgDiffLogTime = 30;  // seconds
constexpr float m_ClientPredictionRollbackAvgDiffLogWarn = 25;  // percent

void LogFramePredictInfo(std::string_view message, Logs::Level level, const PawnPrediction& prediction,
                         const ClientPrediction::Frame& frame) {
  const auto [first, last] = prediction.GetBufferedCommandRange();
  Logs::Log(Logs::Cat::GAMEMANAGER, level,
            "{0} Last server:{1} predicted:{2} buffer:{3}->{4} time since snap:{5}  rtt avr:{6}", message,
            frame.m_serverTick, frame.m_predictedTick, first, last, frame.m_timeSinceSnapshot, frame.m_ping);
}

}  // namespace

void ClientPrediction::ReceiveState(ProtoNetworkComponent& localPawn, const ProtoStateLocalMessageData& state,
                                    int32_t serverTick) {
  m_PawnPredictionContext.Reset();
  if (localPawn.IsPredictionEnabled()) {
    m_HasNewState = true;
    state.CopyTo(m_LastReceivedStateFromServer);
    m_LastReceivedStateFromServer.m_ControlZonesThatPlayerIsIn = state.m_ControlZonesThatPlayerIsIn;
    // A rollback loads this state again. Without the feedback requests, their effects would stop and play a second
    // time.
    ProtoStateMessageData& common = m_LastReceivedStateFromServer.m_CommonStateData;
    common.m_ActiveFeedbackRequests = state.m_CommonStateData.m_ActiveFeedbackRequests;
    common.m_FeedbackRequests = state.m_CommonStateData.m_FeedbackRequests;
  } else {
    m_PawnPredictionContext.ReportRollback();
  }
  localPawn.LoadProtoState(state, serverTick, m_PawnPredictionContext);
}

bool ClientPrediction::Update(ProtoNetworkComponent& localPawn, MatchClocks& clocks, const Frame& frame) {
  const bool hasNewState = std::exchange(m_HasNewState, false);
  if (!IsPredictionAllowed(localPawn, frame)) return true;
  const bool hasRolledBack = hasNewState && CheckPrediction(localPawn, clocks, frame);
  const bool isTooSlow =
      m_PerformanceTracker.Update(m_ConsecutiveRollbacks > 0, frame.m_duration, frame.m_milliseconds);
  if (!hasRolledBack) {
    ++m_RollbacksSkipped;
    PredictNewWorldState(localPawn, clocks, frame);
  }
  return !isTooSlow;
}

/// Prediction isn't possible before the frame after the first snapshot, because the clocks don't know the server's time
/// until then.
bool ClientPrediction::IsPredictionAllowed(const ProtoNetworkComponent& localPawn, const Frame& frame) {
  if (!localPawn.IsPredictionEnabled()) return false;
  if (frame.m_predictedTick > frame.m_serverTick) return true;
  if (frame.m_previousServerTick < 0) return false;
  LogFramePredictInfo("No predict! Predict time not ahead of server tick!", Logs::Level::WARNING,
                      *localPawn.Prediction(), frame);
  return false;
}

// Comparison with the server

bool ClientPrediction::CheckPrediction(ProtoNetworkComponent& localPawn, MatchClocks& clocks, const Frame& frame) {
  const int32_t missed = frame.m_serverTick - frame.m_previousServerTick;
  const bool isForced = missed >= MaxTicksWithoutSnapshot;
  if (isForced) {
    Logs::LogWarning(Logs::Cat::GAMEMANAGER,
                     "Server tick difference was {0} delta. This is larger than {1}. Forcing rollback.", missed,
                     MaxTicksWithoutSnapshot);
  }
  const float percent = MeasureErrorPercent(localPawn, frame);
  const bool isWrong = isForced || !(percent < Settings::Client::PredictionRollbackDiffPercent.Value());
  if (isWrong) {
    PerformFullServerStateRollback(isForced, localPawn, clocks, frame);
  } else {
    const int rollbacks = std::exchange(m_ConsecutiveRollbacks, 0);
    if (rollbacks > 0) OnConsecutiveRollback.Raise(rollbacks);
  }
  localPawn.Prediction()->RemoveOldPredictedTicks(frame.m_serverTick);
  return isWrong;
}

float ClientPrediction::MeasureErrorPercent(const ProtoNetworkComponent& localPawn, const Frame& frame) {
  m_PawnPredictionContext.Reset();
  const float percent = 100 * localPawn.Prediction()->GetWorstCriticalPredictionErrorPercent(
                                  m_LastReceivedStateFromServer, frame.m_serverTick, m_PawnPredictionContext);
  m_AveragePredictionDiffPercent.Update(percent);
  if (frame.m_isRunning) OnRecordPredictionErrorPercent.Raise(percent);
  LogAverageError(frame.m_duration);
  Logs::LogVerbose(Logs::Cat::PREDICTION,
                   "PredictTick:[{0}] Diff: {1}% Avg: {2} total skipped {3} prev server tick:{4} cur server: {5} prev "
                   "Predict: {6} last server command ack: {7}",
                   frame.m_predictedTick, percent, m_AveragePredictionDiffPercent.average(), m_RollbacksSkipped,
                   frame.m_previousServerTick, frame.m_serverTick, frame.m_previousPredictedTick,
                   frame.m_serverInputTick);
  return percent;
}

void ClientPrediction::LogAverageError(float frameDuration) {
  m_PredictionErrorPercentLogTime += frameDuration;
  if (m_PredictionErrorPercentLogTime <= m_ClientPredictionRollbackAvgDiffLogTime) return;
  m_PredictionErrorPercentLogTime -= m_ClientPredictionRollbackAvgDiffLogTime;
  const FloatRollingAverage& error = m_AveragePredictionDiffPercent;
  const bool isLarge = error.average() >= m_ClientPredictionRollbackAvgDiffLogWarn;
  Logs::Log(Logs::Cat::GAMEMANAGER, isLarge ? Logs::Level::WARNING : Logs::Level::VERBOSE,
            "Average prediction diff is {0}% | min {1} | max {2}", error.average(), error.min(), error.max());
}

void ClientPrediction::PerformFullServerStateRollback(bool isForced, ProtoNetworkComponent& localPawn,
                                                      MatchClocks& clocks, const Frame& frame) {
  m_AveragePredictionDiffPercent.Reset();
  m_RollbacksSkipped = 0;
  if (frame.m_isRunning) {
    ++m_ConsecutiveRollbacks;
    ++m_TotalRollbacks;
  }
  if (isForced) {
    if (!m_PawnPredictionContext.IsRollback()) m_PawnPredictionContext.ReportRollback();
    Logs::LogInfo(Logs::Cat::PREDICTION, "[ClientGameWorld] PredictTick:[{0}] Rollback full {1} total Consecutive: {2}",
                  frame.m_predictedTick, m_TotalRollbacks, m_ConsecutiveRollbacks);
  } else if (m_ConsecutiveRollbacks > 0 && m_ConsecutiveRollbacks % DeathSpiral == 0) {
    Logs::LogWarning(Logs::Cat::PREDICTION,
                     "[ClientGameWorld] Have had more than {0} consecutive prediction rollbacks. Death spiraling?",
                     m_ConsecutiveRollbacks);
  }
  const int32_t first = frame.m_serverTick + 1;
  int32_t end = frame.m_predictedTick;
  if (end - first > MaxTicks) {
    Logs::LogError(Logs::Cat::PREDICTION,
                   "Tried to resimulate[{0}] ticks from [{1}] to [{2}]. Overriding endTick to [{3}]", end - first,
                   first, end, first + MaxTicks);
    end = first + MaxTicks;
  }
  clocks.SimulateTick(frame.m_serverTick);
  localPawn.Prediction()->CompleteServerState(m_LastReceivedStateFromServer, frame.m_serverTick);
  localPawn.LoadProtoState(m_LastReceivedStateFromServer, frame.m_serverTick, m_PawnPredictionContext);
  for (int32_t tick = first; tick < end; ++tick) {
    clocks.SimulateTick(tick);
    localPawn.Prediction()->Resimulate(clocks.m_CommandTime);
  }
}

// Prediction of new ticks

/// Ticks that the server has already simulated aren't predicted. When the player gets their pawn, the clocks start at
/// the server's tick.
void ClientPrediction::PredictNewWorldState(ProtoNetworkComponent& localPawn, MatchClocks& clocks,
                                            const Frame& frame) const {
  const ProfileScope scope("GameManagerClient.PredictNewWorldState");
  const int32_t end = frame.m_predictedTick;
  int32_t first = std::max(frame.m_previousPredictedTick, frame.m_serverTick + 1);
  if (first >= end) return;
  if (end - first > MaxTicks) {
    Logs::LogError(Logs::Cat::PREDICTION,
                   "Tried to simulate[{0}] ticks from [{1}] to [{2}]. Overriding to predict only [{3}] ticks",
                   end - first, first, end, MaxTicks);
    first = end - MaxTicks;
  }
  const int ticksAtOnce = m_PerformanceTracker.UsePredictionMultiTick() ? 1 : end - first;
  for (int32_t tick = first; tick < end; tick += ticksAtOnce) {
    clocks.SimulateTick(tick + ticksAtOnce - 1, ticksAtOnce);
    localPawn.Prediction()->UseCommandOf(tick + ticksAtOnce - 1);
    if (frame.m_isRunning) {
      localPawn.OnCommandTick(clocks.m_CommandTime);
    } else {
      localPawn.StartupCommandTick(clocks.m_CommandTime);
    }
    for (int i = 0; i < ticksAtOnce; ++i) localPawn.Prediction()->StorePredictedState(tick + i);
  }
}

}  // namespace Zanter
