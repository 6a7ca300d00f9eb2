#pragma once
#include "engine/object/Component.h"

namespace Engine {
class Camera;
}

namespace Zanter {
using namespace Engine;

enum class MainCameraType : int32_t { None, InGame, Entrance };

/// Knows an arena's main cameras and switches between them, so that one of them films at a time.
class CameraDirector : public Component {
public:
  /// That of the newest arena; none without one.
  static inline Ref<CameraDirector> Instance;

  /// Does nothing when the arena has no such camera.
  void SwitchToCamera(MainCameraType type);
  Ref<Camera> GetCameraByType(MainCameraType type) const;
  Ref<Camera> CurrentCamera() const { return GetCameraByType(m_currentCameraType); }

  static void Describe(Schema<CameraDirector>& schema);

private:
  void WhenWoken() override;
  void WhenDestroyed() override;
  void OnStartEntranceCinematic() { SwitchToCamera(MainCameraType::Entrance); }
  void OnStopEntranceCinematic() { SwitchToCamera(MainCameraType::InGame); }

  Ref<Camera> m_inGameCamera, m_entranceCamera;
  MainCameraType m_currentCameraType = MainCameraType::None;
};

}  // namespace Zanter
