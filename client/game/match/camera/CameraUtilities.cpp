#include "client/game/match/camera/CameraUtilities.h"

#include "engine/input/Input.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/input/InputActionIds.h"

namespace Zanter {

bool CameraUtilities::IsVisibleFromThisCamera(const Camera& camera, const Bounds& bounds,
                                              std::array<Plane, 6>& planes) {
  planes = camera.GetView().Planes();
  return std::ranges::all_of(planes, [&](const Plane& plane) {
    return plane.Distance(bounds.Centre()) + Dot(bounds.Extents(), Abs(plane.m_normal)) >= 0;
  });
}

// CameraCinematicBars

void CameraCinematicBars::Describe(Schema<CameraCinematicBars>& schema) {
  using T = CameraCinematicBars;
  schema.Fields<&T::m_targetRatioWidth, &T::m_targetRatioHeight, &T::m_cinematicBarsShader,
                &T::m_cmdBufferBindingPoint>();
}

std::unique_ptr<Mesh> CameraCinematicBars::CreateFullscreenQuad() {
  MeshData quad;
  quad.m_positions = {{1, 1, 0}, {-1, 1, 0}, {-1, -1, 0}, {1, -1, 0}};
  quad.m_indices = {0, 1, 2, 2, 3, 0};
  return std::make_unique<Mesh>(std::move(quad));
}

void CameraCinematicBars::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  m_targetCamera = GetNode().Find<Camera>();
  m_fullscreenQuad = CreateFullscreenQuad();
  m_material = std::make_unique<Material>(m_cinematicBarsShader);
  m_material->SetTwoSided(true);
  m_material->Set("_ClearColor", Colour::Black);
  m_material->Set("_TargetRatioWidth", float(m_targetRatioWidth));
  m_material->Set("_TargetRatioHeight", float(m_targetRatioHeight));
  m_cmdBuffer.SetTargets();
  m_cmdBuffer.Draw(*m_fullscreenQuad, 0, *m_material, 0, Mat4());
  m_targetCamera->At(m_cmdBufferBindingPoint).Attach(m_cmdBuffer);
}

void CameraCinematicBars::OnDestroying() {
  if (m_targetCamera) m_targetCamera->At(m_cmdBufferBindingPoint).Detach(m_cmdBuffer);
}

// SimpleOrbitCam

void SimpleOrbitCam::Describe(Schema<SimpleOrbitCam>& schema) {
  schema.Fields<&SimpleOrbitCam::m_Target, &SimpleOrbitCam::m_Cam>();
}

void SimpleOrbitCam::OnStart() { m_player = GetWorld().Get<Input>(); }

void SimpleOrbitCam::OnLateUpdate(float deltatime) {
  constexpr float DegreesPerSecond = 100;
  if (!m_Target) return;
  const auto turn = [&](int axis, Vec3 about) {
    return Quat::AngleAxis(deltatime * DegreesPerSecond * m_player->Axis(axis), about);
  };
  Node& pivot = GetNode();
  pivot.SetPosition(m_Target->Position());
  const Quat turned =
      pivot.Rotation() * turn(InputActionIds::LookX, Vec3::Up) * turn(InputActionIds::LookY, -Vec3::Right);
  pivot.SetRotation(turned.Normalized());
  m_Cam->SetRotation(Quat::LookRotation(pivot.Position() - m_Cam->Position()));
}

}  // namespace Zanter
