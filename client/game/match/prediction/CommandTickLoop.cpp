#include "client/game/match/prediction/CommandTickLoop.h"

#include "base/logging/Logs.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "engine/log/ProfileScope.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnDescriptor.h"

#include <algorithm>

namespace Zanter {
namespace {

/// Maximum number of commands that are added when the clock jumps.
constexpr int32_t MaxStoredCommands = PawnPrediction::CommandClientBufferSize;

/// Reached after half a year. Leaves enough room for clocks that are ahead of the server.
constexpr int32_t LastPossibleTick = 1 << 30;

}  // namespace

void CommandTickLoop::MeasureFrame(double realTime) {
  if (!m_isClockRunning) return;
  const double last = std::exchange(m_LastFrameTime, realTime);
  m_FrameDuration = last > 0 ? float(realTime - last) : 0;
}

void CommandTickLoop::ClientCommandTick(ProtoNetworkComponent& localPawn, double realTime) {
  const int32_t previousServerTick = LastAppliedServerTick();
  const int32_t previousPredictedTick = m_clocks.m_PredictedTime.m_tick;
  HandleTime(localPawn.IsPredictionEnabled(), m_match.IsRunning());
  TryAndApplyState(&localPawn);
  if (localPawn.IsPredictionEnabled()) HandlePredictionInput(localPawn, previousPredictedTick);
  UpdateOthers(previousPredictedTick);
  const bool keepsUp = m_prediction.Update(localPawn, m_clocks,
                                           {.m_duration = m_FrameDuration,
                                            .m_milliseconds = int64_t(m_LastFrameTime * 1000),
                                            .m_previousServerTick = previousServerTick,
                                            .m_serverTick = LastAppliedServerTick(),
                                            .m_previousPredictedTick = previousPredictedTick,
                                            .m_predictedTick = m_clocks.m_PredictedTime.m_tick,
                                            .m_serverInputTick = m_LastServerReceivedInputTick,
                                            .m_timeSinceSnapshot = m_gameStateHolder.TimeSinceLastSnapshot(realTime),
                                            .m_ping = m_connection.GetAverageNetworkPingInMillis(),
                                            .m_isRunning = m_match.IsRunning()});
  if (!keepsUp) m_connection.Disconnect(ZanterResult::Code::Gameplay_DeathSpiral);
  SendPendingCommands(localPawn);

  m_clocks.m_CommandTime = m_clocks.m_RenderTime;
}

void CommandTickLoop::SpectatorCommandTick(PawnNetworkComponent& drone) {
  const int32_t previousPredictedTick = m_clocks.m_PredictedTime.m_tick;
  HandleTime(true, m_match.IsRunning());  // commands must arrive before the server plays their tick
  TryAndApplyState(nullptr);
  UpdateOthers(previousPredictedTick);

  ControlInputMessageData& commands = drone.ControlInputHandler().m_Message;
  ControlInputClass& newest = commands.m_ControlInputs.back();
  newest = drone.Pawn()->m_ControlInput;
  newest.m_ClientTick = m_clocks.m_PredictedTime.m_tick;
  newest.m_AckknowledgedServerTick = LastAppliedServerTick();
  Send(commands);
  m_clocks.m_CommandTime = m_clocks.m_RenderTime;
}

/// Leaves the command time at the predicted time.
void CommandTickLoop::UpdateOthers(int32_t previousPredictedTick) {
  m_clocks.m_CommandTime = m_clocks.m_RenderTime;
  m_match.InterpolateNetworkObjects(m_clocks.m_CommandTime);
  m_clocks.m_CommandTime = m_clocks.m_PredictedTime;
  if (m_clocks.m_PredictedTime.m_tick > previousPredictedTick) m_match.TickUnpredictedPawns(m_clocks.m_CommandTime);
}

void CommandTickLoop::HandleTime(bool isPredicting, bool isRunning) {
  if (isPredicting) {
    // Snapshots are applied once per frame, so they are a frame apart if frames take longer than the server's interval.
    const float interval = std::max(m_connection.GetAverageTimeBetweenGameStateMessages(), m_FrameDuration);
    const float delay = m_connection.GetAverageNetworkPing() + interval;
    const MatchClocks::Server server{LastAppliedServerTick(), m_LastServerReceivedInputTick, delay};
    if (!m_clocks.AdvancePredicted(m_FrameDuration, server)) {
      const int catchUps = std::exchange(m_ConsecutiveTimeCatchUps, 0);
      if (catchUps > 0) OnConsecutiveTimeCatchUp.Raise(catchUps);
    } else if (isRunning) {
      ++m_ConsecutiveTimeCatchUps;
    }
  } else {
    m_clocks.AdvanceUnpredicted(m_FrameDuration);
  }
  m_clocks.AdvanceRender(m_FrameDuration, LastAppliedServerTick());
}

/// Stores the player's current command for all ticks since the last frame. There are many if there are few frames per
/// second, but a single press only counts in one of them. This is the last one that is simulated now, because its
/// command reaches the server in time.
void CommandTickLoop::HandlePredictionInput(ProtoNetworkComponent& localPawn, int32_t previousPredictedTick) {
  const int32_t newest = m_clocks.m_PredictedTime.m_tick;
  const int32_t first = std::min(newest, std::max(previousPredictedTick, newest - MaxStoredCommands));
  ControlInputClass& command = localPawn.PawnProto()->m_ControlInput;
  const ControlInputClass withPresses = command;
  if (localPawn.Brain()) localPawn.Brain()->TakePresses(command, first < newest);
  const ControlInputClass withoutPresses = command;
  for (int32_t tick = first; tick <= newest; ++tick) {
    command = tick == newest - 1 ? withPresses : withoutPresses;
    localPawn.Prediction()->StoreCommand(tick, LastAppliedServerTick());
  }
  if (first == newest) return;
  Logs::LogVerbose(Logs::Cat::PREDICTION, "PredictTick: {0} Stored command between {1} and {2}", newest, first,
                   newest - 1);
}

void CommandTickLoop::SendPendingCommands(ProtoNetworkComponent& localPawn) {
  ControlInputMessageData& commands = localPawn.ControlInputHandler().m_Message;
  if (const PawnPrediction* prediction = localPawn.Prediction()) prediction->FillPendingCommands(commands);
  Send(commands);
}

void CommandTickLoop::Send(ControlInputMessageData& commands) {
  m_connection.FillPingPongInfo(commands.m_PingFromClient, commands.m_PongForServer);
  (void)m_connection.SendC2SZanterMessage(ZanterMessageGroupIds::C2S_CONTROLLER_INPUTS, commands, false);
}

void CommandTickLoop::ReceiveServerGameState(Bytes snapshot, double realTime) {
  ZanterPacketReader& packet = m_connection.Reader();
  packet.Unpack(snapshot);
  const int32_t tick = GameStateMessageData::ReadServerTick(packet);
  if (packet.HasOverrun() || tick > LastPossibleTick) {
    return Logs::LogError(Logs::Cat::NETWORK, "Dropped a snapshot without a possible tick.");
  }
  m_gameStateHolder.SetGameState(tick, snapshot, realTime);
}

void CommandTickLoop::TryAndApplyState(ProtoNetworkComponent* localPawn) {
  const ProfileScope scope("GameStateHolder.TryAndApplyState");
  if (!m_gameStateHolder.BeginApplying()) return;
  ZanterPacketReader& packet = m_connection.Reader();
  packet.Unpack(m_gameStateHolder.StateData());
  const int32_t tick = GameStateMessageData::ReadServerTick(packet);
  ProtoStateLocalMessageData& state = m_gameState.m_ProtoStateLocalMessageData;
  if (localPawn && packet.m_Context.m_DebugData) {
    state.m_WeaponClass = NameOf(localPawn->Descriptor()->m_PawnWeaponClass);
    state.m_IsPawnDead = localPawn->PawnProto()->IsDead();
  }
  if (!m_gameState.ReadLocalState(packet, tick)) return;
  m_connection.PushPingPongInfo(m_gameState.m_PongForClient, m_gameState.m_PingFromServer);
  m_LastServerReceivedInputTick = state.m_LastServerReceivedInputTick;
  if (localPawn) m_prediction.ReceiveState(*localPawn, state, tick);
  m_gameState.ReadAndApplyState(packet, m_match);
}

}  // namespace Zanter
