/*
 * Decides in each frame whether the player's pawn is predicted onwards or set back to the server's
 * last state and simulated again. ReceiveState keeps that state, and Update measures it against
 * the prediction when a new snapshot has come. Both ways step the clocks through the ticks below
 * the predicted one. Rollbacks in a row are counted until a snapshot needs none, and Update
 * returns false when the performance tracker gives up on them.
 */
#include "client/match/ClientPrediction.h"

#include "client/match/GameManager.h"
#include "client/match/MatchClocks.h"
#include "client/pawn/ProtoNetworkComponent.h"
#include "client/startup/config/Settings.h"

#include <utility>

namespace Zanter {
namespace {

constexpr int32_t MostTicksWithoutSnapshot = 32;
constexpr int32_t MostTicks = PawnPrediction::MaxSimulationsInOneTick;
constexpr int DeathSpiral = 30;  // rollbacks in a row

}  // namespace

void ClientPrediction::ReceiveState(ProtoNetworkComponent& own, const ProtoStateLocalMessageData& state,
                                    int32_t serverTick) {
  m_PawnPredictionContext.Reset();
  if (own.IsPredictionEnabled()) {
    state.CopyTo(m_LastReceivedStateFromServer);
    m_LastReceivedStateFromServer.m_ControlZonesThatPlayerIsIn = state.m_ControlZonesThatPlayerIsIn;
  } else {
    // Nothing was predicted that could be compared, so the server's state counts as a rollback
    // outright.
    m_PawnPredictionContext.ReportRollback();
  }
  own.LoadProtoState(state, serverTick, m_PawnPredictionContext);
}

bool ClientPrediction::Update(ProtoNetworkComponent& own, MatchClocks& clocks, const Frame& frame) {
  if (!own.IsPredictionEnabled()) return true;
  // Without a tick ahead of the server there is nothing to simulate. The result is true all the
  // same, since false makes the caller disconnect.
  if (clocks.m_PredictedTime.m_tick <= frame.m_serverTick) {
    Logs::LogWarning(Logs::Cat::GAMEMANAGER,
                     "No predict! Predict time not ahead of server tick! Last server:{0} predicted:{1}",
                     frame.m_serverTick, clocks.m_PredictedTime.m_tick);
    return true;
  }
  // The order of the tests matters: NeedsRollback drops old predictions and feeds the average,
  // which is meant to happen once for a snapshot and not in the frames between two.
  if (frame.m_serverTick > frame.m_previousServerTick && NeedsRollback(own, frame)) {
    PerformFullServerStateRollback(own, clocks, frame);
  } else {
    PredictNewWorldState(own, clocks, frame);
  }
  return !m_PerformanceTracker.Update(m_ConsecutiveRollbacks > 0, frame.m_duration, frame.m_milliseconds);
}

bool ClientPrediction::NeedsRollback(const ProtoNetworkComponent& own, const Frame& frame) {
  m_PawnPredictionContext.Reset();
  // The setting is in percent, so a worst error of 0.5 is compared as 50.
  const float percent = 100 * own.Prediction()->GetWorstCriticalPredictionErrorPercent(
                                  m_LastReceivedStateFromServer, frame.m_serverTick, m_PawnPredictionContext);
  // Old ticks may go only now that the error has been measured against them.
  own.Prediction()->RemoveOldPredictedTicks(frame.m_serverTick);
  m_AveragePredictionDiffPercent.Update(percent);
  if (frame.m_isRunning) GameManager::OnRecordPredictionErrorPercent.Raise(percent);

  const int32_t missed = frame.m_serverTick - frame.m_previousServerTick;
  // From here on the error doesn't matter: a step from server tick 100 to 132 misses 32 ticks and
  // forces a rollback.
  if (missed >= MostTicksWithoutSnapshot) {
    Logs::LogWarning(Logs::Cat::GAMEMANAGER,
                     "Server tick difference was {0} delta. This is larger than {1}. Forcing rollback.", missed,
                     MostTicksWithoutSnapshot);
    if (!m_PawnPredictionContext.IsRollback()) m_PawnPredictionContext.ReportRollback();
    return true;
  }
  if (percent >= Settings::Client::PredictionRollbackDiffPercent.Value()) return true;
  const int rollbacks = std::exchange(m_ConsecutiveRollbacks, 0);
  if (rollbacks > 0) GameManager::OnConsecutiveRollback.Raise(rollbacks);
  return false;
}

void ClientPrediction::PerformFullServerStateRollback(ProtoNetworkComponent& own, MatchClocks& clocks,
                                                      const Frame& frame) {
  m_AveragePredictionDiffPercent.Reset();
  if (frame.m_isRunning) {
    ++m_TotalRollbacks;
    // Warns at 30, 60, 90 and so on instead of in each frame.
    if (++m_ConsecutiveRollbacks % DeathSpiral == 0) {
      Logs::LogWarning(Logs::Cat::PREDICTION,
                       "Have had more than {0} consecutive prediction rollbacks. Death spiraling?",
                       m_ConsecutiveRollbacks);
    }
  }
  // With the server at tick 100 and the prediction at 110, the state of 100 is loaded and 101 to
  // 109 are simulated. Tick 110 is left to the next frame, where PredictNewWorldState starts with
  // it.
  const int32_t first = frame.m_serverTick + 1;
  int32_t end = clocks.m_PredictedTime.m_tick;
  if (end - first > MostTicks) {
    Logs::LogError(Logs::Cat::PREDICTION,
                   "Tried to resimulate[{0}] ticks from [{1}] to [{2}]. Overriding endTick to [{3}]", end - first,
                   first, end, first + MostTicks);
    // Cuts off the newest ticks, because the simulation has to go on from the server's state.
    // PredictNewWorldState cuts off the oldest instead.
    end = first + MostTicks;
  }
  clocks.SimulateTick(frame.m_serverTick);
  own.LoadProtoState(m_LastReceivedStateFromServer, frame.m_serverTick, m_PawnPredictionContext);
  for (int32_t tick = first; tick < end; ++tick) {
    clocks.SimulateTick(tick);
    own.Prediction()->Resimulate(clocks.m_CommandTime, frame.m_serverTick);
  }
}

void ClientPrediction::PredictNewWorldState(ProtoNetworkComponent& own, MatchClocks& clocks, const Frame& frame) const {
  const int32_t end = clocks.m_PredictedTime.m_tick;
  int32_t first = frame.m_previousPredictedTick;
  if (first >= end) return;
  if (end - first > MostTicks) {
    Logs::LogError(Logs::Cat::PREDICTION,
                   "Tried to simulate[{0}] ticks from [{1}] to [{2}]. Overriding to predict only [{3}] ticks",
                   end - first, first, end, MostTicks);
    first = end - MostTicks;
  }
  // A step is one tick or the whole span. From 110 to 113, that means SimulateTick for 110, 111
  // and 112 with one tick each, or once for 112 with three.
  const int ticksAtOnce = m_PerformanceTracker.UsePredictionMultiTick() ? 1 : end - first;
  for (int32_t tick = first; tick < end; tick += ticksAtOnce) {
    clocks.SimulateTick(tick + ticksAtOnce - 1, ticksAtOnce);
    if (frame.m_isRunning) {
      own.OnCommandTick(clocks.m_CommandTime);
    } else {
      own.StartupCommandTick(clocks.m_CommandTime);
    }
    // After a step over several ticks, the state is stored for each of them, so that a snapshot
    // for any one finds something to be compared with.
    for (int i = 0; i < ticksAtOnce; ++i) own.Prediction()->StorePredictedState(tick + i, frame.m_serverTick);
  }
}

}  // namespace Zanter
