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
  /// Returns whether the box intersects the camera's frustum, and writes the frustum's planes to `planes`. Doesn't
  /// allocate memory.
  static bool IsVisibleFromThisCamera(const Camera& camera, const Bounds& bounds, std::array<Plane, 6>& planes);
};

/// Adds letterbox bars to the image of the camera on the same node, to keep a fixed aspect ratio at any screen size.
class CameraCinematicBars : public ZanterBehaviour {
public:
  /// The quad covers -1 to 1 in x and y.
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
  CommandBuffer m_cmdBuffer;
};

/// The pivot of a camera that orbits a target, controlled by the look stick. The camera is a child node at some
/// distance.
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
