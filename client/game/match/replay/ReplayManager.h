#pragma once
#include "base/events/HubSubscriber.h"
#include "base/events/HubSubscriptions.h"
#include "engine/object/Node.h"
#include "shared/match/data/ReplayType.h"

#include <array>

namespace Engine {
class Animator;
class Time;
}  // namespace Engine

namespace Zanter {
using namespace Engine;

class GlobalConfigsAsset;
class PlayerBHV;

/// Controls the replays of a match: which kind is running, at which speed, and its position. While a replay runs, this
/// class controls the world's time, so pausing a replay pauses the whole game. Cameras and the HUD react to the hub's
/// events.
///
/// A replay steps through recorded states, 60 per second. The game doesn't record any states yet: a replay of the past
/// reaches its end immediately and pauses there. Replays that interrupt a match only let the cameras play.
class ReplayManager : public HubSubscriber {
public:
  /// Index of normal speed in m_replaySpeeds.
  static constexpr int32_t m_replayNormalSpeed = 6;

  /// Takes the world's current fixed time step as that of normal speed. Creates a node for the replay's objects below
  /// `parent`.
  void Initialize(Node& parent, const GlobalConfigsAsset& configs);
  /// Restores the normal speed of time.
  void TearDown();
  /// Called if the match is played from a file instead of a server.
  void InitializeFileReplay() { m_isPlayingFileReplay = true; }
  void OnUpdate(float frameTime);

  /// Starts `secondsBackInTime` before the end of the recording. If that is 0, continues where the last replay stopped;
  /// a file always starts at its beginning. The cameras of a replay within a match film `starPlayer`, or the ball if it
  /// is null.
  void StartReplay(Zanter::ReplayType type, float secondsBackInTime = 0, PlayerBHV* starPlayer = nullptr);
  void StopReplay();
  /// Starts or stops a replay of type Normal. Does nothing while a replay of another type runs.
  void OnReplayKeyPressed();

  void PauseReplay(bool pause);
  void TogglePause() { PauseReplay(!m_isInPause); }
  /// Jumps back by `length` seconds, or by the configured duration if it is 0, and continues playing.
  void RewindReplay(float length = 0);
  void FastForwardReplay();
  /// Doubles or halves the speed. The slowest speed is 0.
  void UpdateReplaySpeed(bool faster);
  void ResetTimeScale();
  /// Restarts the body's animations after a jump in time.
  static void ResetAnimController(Animator& animator, bool isGrounded);

  Zanter::ReplayType ReplayType() const { return m_replayType; }
  /// Returns false for the time attack, which shows the best lap as an opponent.
  bool IsInReplay() const { return m_replayType != ReplayType::Undefined && m_replayType != ReplayType::TimeAttack; }
  bool IsInMatchReplay() const { return IsMatchReplay(m_replayType); }
  static bool IsMatchReplay(Zanter::ReplayType type) {
    return type == ReplayType::Celebration || type == ReplayType::BallPossession;
  }
  bool IsPlayingFileReplay() const { return m_isPlayingFileReplay; }
  bool IsReplayInPause() const { return m_isInPause; }
  // For classes that show recorded states: whether the replay is advancing at the moment, and whether this is its first
  // update.
  bool IsUpdatingReplay() const { return m_isUpdatingReplay; }
  bool IsFirstUpdateSinceReplayStart() const { return m_isFirstUpdateSinceReplayStart; }
  Ref<Node> ReplayObject() const { return m_replayObject; }
  float ReplaySpeed() const { return m_replaySpeeds[size_t(m_replaySpeedIndex)]; }
  int32_t CurrentStateIndex() const { return m_currentStateIndex; }

  /// Sets the index of the last recorded state.
  void SetLastReplayState(int32_t index) { m_lastReplayState = index; }

private:
  static constexpr std::array<float, 12> m_replaySpeeds = {0, 1.0f / 32, 1.0f / 16, 0.125f, 0.25f, 0.5f,
                                                           1, 2,         4,         8,      16,    32};

  void Advance(float frameTime);
  void SetSpeed(float speed);
  void SeekTo(int32_t state);
  void OnTimeAttackPlayerNewLap(float lapTime);

  HubSubscriptions m_hub;
  Engine::Time* m_time = nullptr;
  const GlobalConfigsAsset* m_configs = nullptr;
  Ref<Node> m_replayObject;
  float m_fixedDeltaTime = 0;  // fixed time step at normal speed, in seconds

  Zanter::ReplayType m_replayType = ReplayType::Undefined;
  bool m_isPlayingFileReplay = false, m_isInPause = false;
  bool m_isUpdatingReplay = false, m_isFirstUpdateSinceReplayStart = false;
  int32_t m_replaySpeedIndex = m_replayNormalSpeed;
  int32_t m_currentStateIndex = 0, m_lastReplayState = 0;
  float m_frameProgression = 0;  // seconds that don't fill a whole state yet

  double m_lastLapStartingTime = -1;  // -1 before the first lap
  float m_bestLapDuration = 0;
};

}  // namespace Zanter
