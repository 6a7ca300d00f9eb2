#pragma once
#include "engine/object/Component.h"

#include <vector>

namespace Engine {
class Camera;
}

namespace Zanter {
using namespace Engine;

class PlayerBHV;
enum class ReplayType : int32_t;

enum class MainCameraType : int32_t { None, InGame, Entrance };

struct CameraTypePair {
  MainCameraType m_Key = MainCameraType::None;
  Ref<Camera> m_Value;

  static void Describe(Schema<CameraTypePair>& schema);
};

/// Knows an arena's main cameras and switches between them, so that one of them films at a time. While a replay
/// interrupts the match, the arena's own camera for it does.
class CameraDirector : public Component {
public:
  /// That of the newest arena; none without one.
  static inline Ref<CameraDirector> Instance;

  /// The player's camera in the newest arena; none without one.
  static Ref<Camera> InGameCamera();

  /// Does nothing when the arena has no such camera.
  void SwitchToCamera(MainCameraType type);
  Ref<Camera> GetCameraByType(MainCameraType type) const;
  Ref<Camera> CurrentCamera() const { return m_currentCamera; }

  // How long the match pauses for what is filmed, and how long it waits before or after that, in seconds.
  float GoalReplayDuration() const { return m_goalReplayDuration; }
  float PreGoalCelebrationDelay() const { return m_preGoalCelebrationDelay; }
  float EntranceDuration() const { return m_entranceDuration; }
  float PostEntranceDelay() const { return m_postEntranceDelay; }
  float BallPossessionDuration() const { return m_ballPossessionDuration; }
  float PreBallPossessionReplayDelay() const { return m_preBallPossessionReplayDelay; }

  static void Describe(Schema<CameraDirector>& schema);

private:
  void WhenWoken() override;
  void WhenDestroyed() override;
  void OnStartEntranceCinematic() { SwitchToCamera(MainCameraType::Entrance); }
  void OnStopEntranceCinematic() { SwitchToCamera(MainCameraType::InGame); }
  void OnStartReplay(ReplayType type, PlayerBHV*);
  void OnStopReplay() { Show(GetCameraByType(m_currentCameraType)); }
  void Show(const Ref<Camera>& camera);

  float m_goalReplayDuration = 10, m_preGoalCelebrationDelay = 5;
  float m_entranceDuration = 9, m_postEntranceDelay = 2;
  float m_ballPossessionDuration = 4, m_preBallPossessionReplayDelay = 2;
  std::vector<CameraTypePair> m_MainCameraList;
  Ref<Camera> m_defaultGoalCelebrationCamera;
  Ref<Camera> m_currentCamera;
  MainCameraType m_currentCameraType = MainCameraType::None;
};

}  // namespace Zanter
