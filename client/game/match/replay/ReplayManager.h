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

/// Leads the replays of a match: which kind runs, how fast, and how far it has come. While one runs, it owns the
/// world's time, so a paused replay stops the whole game. Cameras and the HUD follow the hub's events.
///
/// A replay moves through recorded states, 60 for a second. The game records none: a replay of the past comes to their
/// end at once and pauses there, and those that interrupt a match only give the cameras their time.
class ReplayManager : public HubSubscriber {
public:
  /// A place in the table of speeds.
  static constexpr int32_t m_replayNormalSpeed = 6;

  /// The world's present fixed step is that of normal speed. What is made for replays alone goes below the parent.
  void Initialize(Node& parent, const GlobalConfigsAsset& configs);
  /// Gives the time back as it was.
  void TearDown();
  /// The match comes from a file, not from a server.
  void InitializeFileReplay() { m_isPlayingFileReplay = true; }
  void OnUpdate(float frameTime);

  /// Begins so many seconds before the end of what is recorded. With none, it goes on where the last one was; a file
  /// begins at its start.
  void StartReplay(Zanter::ReplayType type, float secondsBackInTime = 0, PlayerBHV* starPlayer = nullptr);
  void StopReplay();
  /// Starts a replay of the match, or ends it. Other kinds go on.
  void OnReplayKeyPressed();

  void PauseReplay(bool pause);
  void TogglePause() { PauseReplay(!m_isInPause); }
  /// Goes back so many seconds, or as many as the game's configuration says, and on from there.
  void RewindReplay(float length = 0);
  void FastForwardReplay();
  /// Twice as fast or half as fast; the slowest speed is a standstill.
  void UpdateReplaySpeed(bool faster);
  void ResetTimeScale();
  /// After a jump in time, a body's movements begin anew.
  static void ResetAnimController(Animator& animator, bool isGrounded);

  Zanter::ReplayType ReplayType() const { return m_replayType; }
  /// A lap against the best one is a race, and not in this sense a replay.
  bool IsInReplay() const { return m_replayType != ReplayType::Undefined && m_replayType != ReplayType::TimeAttack; }
  bool IsInMatchReplay() const { return IsMatchReplay(m_replayType); }
  static bool IsMatchReplay(Zanter::ReplayType type) {
    return type == ReplayType::Celebration || type == ReplayType::BallPossession;
  }
  bool IsPlayingFileReplay() const { return m_isPlayingFileReplay; }
  bool IsReplayInPause() const { return m_isInPause; }
  // For who shows recorded states: whether the replay is moving on at this moment, and whether it has just begun.
  bool IsUpdatingReplay() const { return m_isUpdatingReplay; }
  bool IsFirstUpdateSinceReplayStart() const { return m_isFirstUpdateSinceReplayStart; }
  Ref<Node> ReplayObject() const { return m_replayObject; }
  float ReplaySpeed() const { return m_replaySpeeds[size_t(m_replaySpeedIndex)]; }
  int32_t CurrentStateIndex() const { return m_currentStateIndex; }

  /// For who records the match.
  void SetLastReplayState(int32_t index) { m_lastReplayState = index; }

private:
  static constexpr std::array<float, 12> m_replaySpeeds = {0, 1.0f / 32, 1.0f / 16, 0.125f, 0.25f, 0.5f,
                                                           1, 2,         4,         8,      16,    32};

  void MoveOn(float frameTime);
  void SetSpeed(float speed);
  void MoveTo(int32_t state);
  void OnTimeAttackPlayerNewLap(float lapTime);

  HubSubscriptions m_hub;
  Engine::Time* m_time = nullptr;
  const GlobalConfigsAsset* m_configs = nullptr;
  Ref<Node> m_replayObject;
  float m_fixedDeltaTime = 0;  // at normal speed

  Zanter::ReplayType m_replayType = ReplayType::Undefined;
  bool m_isPlayingFileReplay = false, m_isInPause = false;
  bool m_isUpdatingReplay = false, m_isFirstUpdateSinceReplayStart = false;
  int32_t m_replaySpeedIndex = m_replayNormalSpeed;
  int32_t m_currentStateIndex = 0, m_lastReplayState = 0;
  float m_frameProgression = 0;  // seconds that are no whole state yet

  double m_lastLapStartingTime = -1;  // -1: there was no lap yet
  float m_bestLapDuration = 0;
};

}  // namespace Zanter
