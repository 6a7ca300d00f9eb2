#pragma once
#include "client/game/match/prediction/ClientPrediction.h"
#include "client/game/match/prediction/GameStateHolder.h"
#include "shared/netcode/messages/match/GameStateMessageData.h"
#include "shared/netcode/replication/ISnapshotReceiver.h"
#include "shared/netcode/ticks/MatchClocks.h"

namespace Zanter {

class PawnNetworkComponent;
class ZanterNetworkManager;
struct ControlInputMessageData;

/// The client's side of the simulation, run once per frame: it advances the clocks, applies the newest snapshot,
/// interpolates remote objects, predicts the local pawn (simulating it again where the server disagrees), and sends the
/// newest commands.
class CommandTickLoop {
public:
  /// The match that this loop updates.
  class IMatch : public ISnapshotReceiver {
  public:
    /// Returns false until the server has set up the match.
    virtual bool IsRunning() const = 0;
    virtual void InterpolateNetworkObjects(const GameTime& renderTime) = 0;
    virtual void TickUnpredictedPawns(const GameTime& predictedTime) = 0;

  protected:
    ~IMatch() = default;
  };

  /// Raised with the length of a series of consecutive jumps of the predicted clock when it has ended. Not raised
  /// before the match runs.
  static inline Event<int> OnConsecutiveTimeCatchUp;

  CommandTickLoop(IMatch& match, ZanterNetworkManager& connection) : m_match(match), m_connection(connection) {}

  /// Starts measuring frame times. Called when all players are ready.
  void StartClock() { m_isClockRunning = true; }
  /// Ignores the time since the last frame. Used after a pause, during which the server was paused as well.
  void ForgetLastFrame() { m_LastFrameTime = 0; }
  /// Called once per frame, even without a local pawn. `realTime` is in seconds and unaffected by slow motion, like the
  /// server's clock.
  void MeasureFrame(double realTime);
  /// Runs one pass of the loop. Afterwards, the command time, which all simulated objects read, equals the
  /// render time.
  void ClientCommandTick(ProtoNetworkComponent& localPawn, double realTime);
  /// The same for a spectator, who has no skater to predict: only the drone's command is sent.
  void SpectatorCommandTick(PawnNetworkComponent& drone);

  /// Stores a snapshot for the next frame, in place of one that is still waiting. Ignores it if it is older than the
  /// last one that was applied.
  void ReceiveServerGameState(Bytes snapshot, double realTime);

  const MatchClocks& Clocks() const { return m_clocks; }
  const ClientPrediction& Prediction() const { return m_prediction; }
  /// Duration of the last frame in seconds of real time.
  float FrameDuration() const { return m_FrameDuration; }
  int32_t LastAppliedServerTick() const { return m_gameStateHolder.LastAppliedServerTick(); }

private:
  void HandleTime(bool isPredicting, bool isRunning);
  /// `localPawn` is null for a spectator, whose snapshots contain no valid state of an own pawn.
  void TryAndApplyState(ProtoNetworkComponent* localPawn);
  void UpdateOthers(int32_t previousPredictedTick);
  void HandlePredictionInput(ProtoNetworkComponent& localPawn, int32_t previousPredictedTick);
  void SendPendingCommands(ProtoNetworkComponent& localPawn);
  void Send(ControlInputMessageData& commands);

  IMatch& m_match;
  ZanterNetworkManager& m_connection;
  MatchClocks m_clocks;
  int m_ConsecutiveTimeCatchUps = 0;
  bool m_isClockRunning = false;
  double m_LastFrameTime = 0;  // 0 before the first frame
  float m_FrameDuration = 0;
  GameStateHolder m_gameStateHolder;
  GameStateMessageData m_gameState;
  ClientPrediction m_prediction;
  int32_t m_LastServerReceivedInputTick = -1;
};

}  // namespace Zanter
