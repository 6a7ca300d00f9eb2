#pragma once
#include "base/core/ZanterBehaviour.h"
#include "shared/match/data/ReplayType.h"
#include "shared/pawn/data/PlayerActionType.h"

#include <vector>

namespace Engine {
class Camera;
class CameraBrain;
class ClearShot;
class TimelinePlayer;
class VirtualCamera;
}  // namespace Engine

namespace Zanter {

class PlayerBHV;

enum class MainCameraType : int32_t { None, InGame, Entrance };
enum class CameraTarget : int32_t { None, Player, Ball };

struct CameraTypePair {
  MainCameraType m_Key = MainCameraType::None;
  Ref<Camera> m_Value;

  static void Describe(Schema<CameraTypePair>& schema);
};

/// Which target a replay camera follows and looks at.
struct FollowTargetCameraPair {
  Ref<VirtualCamera> m_Camera;
  CameraTarget m_TargetType = CameraTarget::None;

  static void Describe(Schema<FollowTargetCameraPair>& schema);
};

/// The replay camera for a type of player action.
struct ActionCameraPair {
  PlayerActionType m_ActionType = PlayerActionType::None;
  Ref<VirtualCamera> m_Camera;

  static void Describe(Schema<ActionCameraPair>& schema);
};

/// Switches between the arena's main cameras, so that exactly one of them is active. While a replay interrupts the
/// match, the current camera is controlled by the replay rig on the same node: a camera brain and a timeline of virtual
/// cameras.
class CameraDirector : public ZanterBehaviour {
public:
  /// The director of the arena that was loaded last; null without an arena.
  static inline Ref<CameraDirector> Instance;

  /// Returns the player's camera in the arena that was loaded last, or null without an arena.
  static Ref<Camera> InGameCamera();

  /// Does nothing if the arena has no camera of this type.
  void SwitchToCamera(MainCameraType type);
  Ref<Camera> GetCameraByType(MainCameraType type) const;
  Ref<Camera> CurrentCamera() const { return m_currentCamera; }

  // Durations of replays and of the entrance, and the delays before or after them, in seconds.
  float GoalReplayDuration() const { return m_goalReplayDuration; }
  float PreGoalCelebrationDelay() const { return m_preGoalCelebrationDelay; }
  float EntranceDuration() const { return m_entranceDuration; }
  float PostEntranceDelay() const { return m_postEntranceDelay; }
  float BallPossessionDuration() const { return m_ballPossessionDuration; }
  float PreBallPossessionReplayDelay() const { return m_preBallPossessionReplayDelay; }

  // The replay rig

  /// Returns false if the current camera has no rig.
  bool EnableRigBrain();
  void DisableRigBrain();
  void SetCameraTargets(const Ref<Node>& player, const Ref<Node>& ball);
  /// Gives the celebration camera the highest priority.
  void ResetVirtualCameraPriorities();
  /// Interrupts the replay's timeline to show this camera for a moment.
  void PlayPlayerActionCameraSequence(const Ref<VirtualCamera>& camera);
  float TimeSinceLastCameraSwitch() const { return m_timeSinceLastCameraSwitch; }

  void OnGoalScore(const Ref<PlayerBHV>& player, int32_t /*points*/) { m_lastScorer = player; }
  Ref<PlayerBHV> LastScorer() const { return m_lastScorer; }
  /// Does nothing: replays record no actions, so the timeline alone chooses the camera.
  void PickCameraBasedOnFutureActions(const Ref<PlayerBHV>&) {}
  /// Logs the cooldown between two switches.
  void WarningRemover() const;

  static void Describe(Schema<CameraDirector>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void OnUpdate(float deltatime) override;
  void DoInitialize();
  void OnStartEntranceCinematic() { SwitchToCamera(MainCameraType::Entrance); }
  void OnStopEntranceCinematic() { SwitchToCamera(MainCameraType::InGame); }
  void OnStartReplay(ReplayType type, PlayerBHV* starPlayer);
  void OnStopReplay();
  Routine ActionCameraSequence(Ref<VirtualCamera> camera);
  void PlayTimelineFrom(float seconds);
  void StopTimeline();

  float m_goalReplayDuration = 10, m_preGoalCelebrationDelay = 5;
  float m_entranceDuration = 9, m_postEntranceDelay = 2;
  float m_ballPossessionDuration = 4, m_preBallPossessionReplayDelay = 2;
  std::vector<CameraTypePair> m_MainCameraList;
  MainCameraType m_currentCameraType = MainCameraType::None;
  Ref<Camera> m_currentCamera;
  Ref<CameraBrain> m_rigBrain;     // component of the current camera's node
  Ref<TimelinePlayer> m_director;  // component of the current camera's node

  float m_ballPossessionReplayStartTime = 15, m_goalReplayStartTime = 15;  // seconds into the timeline
  Ref<ClearShot> m_clearShotCameras;
  Ref<VirtualCamera> m_defaultGoalCelebrationCamera;
  std::vector<ActionCameraPair> m_actionCameraPairs;
  std::vector<FollowTargetCameraPair> m_followTargetCameraPairs;
  float m_actionCameraDuration = 2, m_cameraSwitchCooldown = 1;
  int32_t m_defaultVCamPriority = 10, m_lastHighestVCamPriority = 11;

  Ref<PlayerBHV> m_lastScorer;
  ReplayType m_replayType = ReplayType::Undefined;
  float m_timeInReplay = 0, m_timeSinceLastCameraSwitch = 0;
  int32_t m_numActionsPlaying = 0;
  float m_nearClipBeforeReplay = 0;
};

}  // namespace Zanter
