#pragma once
#include "client/game/match/prediction/ClientPrediction.h"
#include "client/game/match/prediction/GameStateHolder.h"
#include "shared/netcode/messages/match/GameStateMessageData.h"
#include "shared/netcode/replication/ISnapshotReceiver.h"
#include "shared/netcode/ticks/MatchClocks.h"

namespace Zanter {

class ZanterNetworkManager;

/// The client's side of the simulation, once in each frame: the clocks advance, the newest snapshot is applied, remote
/// objects are interpolated, the local pawn is predicted (and resimulated where the server disagrees), and its newest
/// commands are sent.
class CommandTickLoop {
public:
  /// The match that the loop drives.
  class IMatch : public ISnapshotReceiver {
  public:
    /// False until the server has set the match up.
    virtual bool IsRunning() const = 0;
    virtual void InterpolateNetworkObjects(const GameTime& renderTime) = 0;
    virtual void TickUnpredictedPawns(const GameTime& predictedTime) = 0;

  protected:
    ~IMatch() = default;
  };

  /// Raised with the number of clock corrections in a row that have just ended. Not before the match runs.
  static inline Event<int> OnConsecutiveTimeCatchUp;

  CommandTickLoop(IMatch& match, ZanterNetworkManager& connection) : m_match(match), m_connection(connection) {}

  /// Frames count from now on: all players are ready.
  void StartClock() { m_isClockRunning = true; }
  /// The time since the last frame doesn't count, as after a pause in which the server has stood still as well.
  void ForgetLastFrame() { m_LastFrameTime = 0; }
  /// Once in each frame, also without a local pawn. `realTime` is in seconds that no slow motion bends, like the
  /// server's.
  void MeasureFrame(double realTime);
  /// Leaves the command time at the render time.
  void ClientCommandTick(ProtoNetworkComponent& own, double realTime);

  /// Keeps a snapshot for the next tick, if it is the newest.
  void ReceiveServerGameState(Bytes snapshot, double realTime);

  const MatchClocks& Clocks() const { return m_clocks; }
  const ClientPrediction& Prediction() const { return m_prediction; }
  /// In seconds of real time.
  float FrameDuration() const { return m_FrameDuration; }
  int32_t LastAppliedServerTick() const { return m_gameStateHolder.LastAppliedServerTick(); }

private:
  void HandleTime(bool isPredicting, bool isRunning);
  void TryAndApplyState(ProtoNetworkComponent& own);
  void HandlePredictionInput(ProtoNetworkComponent& own, int32_t previousPredictedTick);
  void SendPendingCommands(ProtoNetworkComponent& own);

  IMatch& m_match;
  ZanterNetworkManager& m_connection;
  MatchClocks m_clocks;
  int m_ConsecutiveTimeCatchUps = 0;
  bool m_isClockRunning = false;
  double m_LastFrameTime = 0;  // 0: no frame yet
  float m_FrameDuration = 0;
  GameStateHolder m_gameStateHolder;
  GameStateMessageData m_gameState;
  ClientPrediction m_prediction;
  int32_t m_LastServerReceivedInputTick = -1;
};

}  // namespace Zanter
