#pragma once
#include "engine/object/Component.h"

namespace Engine {
class Camera;
}

namespace Zanter {
using namespace Engine;

class PlayerBHV;
enum class ReplayType : int32_t;

enum class MainCameraType : int32_t { None, InGame, Entrance };

/// Knows an arena's main cameras and switches between them, so that one of them films at a time. While a replay
/// interrupts the match, the arena's own camera for it does.
class CameraDirector : public Component {
public:
  /// That of the newest arena; none without one.
  static inline Ref<CameraDirector> Instance;

  /// Does nothing when the arena has no such camera.
  void SwitchToCamera(MainCameraType type);
  Ref<Camera> GetCameraByType(MainCameraType type) const;
  Ref<Camera> CurrentCamera() const { return m_currentCamera; }

  static void Describe(Schema<CameraDirector>& schema);

private:
  void WhenWoken() override;
  void WhenDestroyed() override;
  void OnStartEntranceCinematic() { SwitchToCamera(MainCameraType::Entrance); }
  void OnStopEntranceCinematic() { SwitchToCamera(MainCameraType::InGame); }
  void OnStartReplay(ReplayType type, PlayerBHV*);
  void OnStopReplay() { Show(GetCameraByType(m_currentCameraType)); }
  void Show(const Ref<Camera>& camera);

  Ref<Camera> m_inGameCamera, m_entranceCamera, m_defaultGoalCelebrationCamera;
  Ref<Camera> m_currentCamera;
  MainCameraType m_currentCameraType = MainCameraType::None;
};

}  // namespace Zanter
