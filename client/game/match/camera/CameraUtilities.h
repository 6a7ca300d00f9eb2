#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/geometry/Mesh.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"

namespace Engine {
class Input;
}

namespace Zanter {

struct CameraUtilities {
  /// Whether the box meets the camera's frustum, whose planes are left in `planes`. Allocates nothing.
  static bool IsVisibleFromThisCamera(const Camera& camera, const Bounds& bounds, std::array<Plane, 6>& planes);
};

/// Letterboxes the picture of the camera beside it to a fixed aspect ratio, at any size of the screen.
class CameraCinematicBars : public ZanterBehaviour {
public:
  /// From -1 to 1 in x and y.
  static std::unique_ptr<Mesh> CreateFullscreenQuad();

  static void Describe(Schema<CameraCinematicBars>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;

  int32_t m_targetRatioWidth = 21, m_targetRatioHeight = 9;
  std::string m_cinematicBarsShader = "Hidden/CinematicBars";
  PicturePoint m_cmdBufferBindingPoint = PicturePoint::AfterEffects;
  Ref<Camera> m_targetCamera;
  std::unique_ptr<Mesh> m_fullscreenQuad;
  std::unique_ptr<Material> m_material;
  Commands m_cmdBuffer;
};

/// The pivot of a camera that the look stick turns around a target. The camera is its child, at some distance.
class SimpleOrbitCam : public ZanterBehaviour {
public:
  Ref<Node> m_Target, m_Cam;

  static void Describe(Schema<SimpleOrbitCam>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, -1, -1, 1000); }
  void OnDestroying() override {}
  void OnStart() override;
  void OnLateUpdate(float deltatime) override;

  const Input* m_player = nullptr;
};

}  // namespace Zanter
