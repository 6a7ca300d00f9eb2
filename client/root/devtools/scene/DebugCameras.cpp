#include "client/root/devtools/scene/DebugCameras.h"

#include "base/utils/Utils.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Line.h"
#include "engine/render/Material.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

#include <cmath>

namespace Zanter {

void TravelingDebugCamera::WhenLoaded() {
  for (Destination& destination : m_Destinations) {
    for (float* seconds : {&destination.m_stayDuration, &destination.m_travelDuration})
      *seconds = std::fmax(*seconds, 0.0f);
  }
}

void TravelingDebugCamera::OnLateUpdate(float deltatime) {
  float totalLoopTime = 0;
  for (const Destination& each : m_Destinations) totalLoopTime += each.m_stayDuration + each.m_travelDuration;
  Ref<Node> camera = m_Camera;
  if (!camera && Utils::MainZanterCamera()) camera = &Utils::MainZanterCamera()->GetNode();
  if (totalLoopTime <= 0 || !camera) return;

  m_CurrentLoopTime = std::fmod(m_CurrentLoopTime + deltatime, totalLoopTime);
  float time = m_CurrentLoopTime;
  const Destination* previous = &m_Destinations.back();
  for (const Destination& next : m_Destinations) {
    const float slot = next.m_stayDuration + next.m_travelDuration;
    if (time < slot) {
      const float progress = next.m_travelDuration > 0 ? Clamp01(time / next.m_travelDuration) : 1;
      camera->SetPosition(Lerp(previous->m_transform->Position(), next.m_transform->Position(), progress));
      camera->SetRotation(Slerp(previous->m_transform->Rotation(), next.m_transform->Rotation(), progress));
      return;
    }
    time -= slot;
    previous = &next;
  }
}

void MoveCamera::OnStart() {
  m_rb = m_root->Find<Body>();
  m_CharacterTargetRot = m_root->LocalPose().m_rotation;
  m_CameraTargetRot = Utils::MainZanterCamera()->GetNode().LocalPose().m_rotation;
}

void MoveCamera::OnUpdate(float) {
  const Input& input = *GetWorld().Get<Input>();
  m_thrust = input.Value(Element::W) - input.Value(Element::S);
  m_steer = input.Value(Element::D) - input.Value(Element::A);
  m_vert = input.Value(Element::Space) - input.Value(Element::LeftControl);
  if (input.Value(Element::Tab) != 0) m_rb->SetVelocity({});
  const bool looks = input.Value(Element::MouseRight) != 0;
  if (looks) LookRotation(input.Value(Element::MouseX) / 10, input.Value(Element::MouseY) / 10);
  GetWorld().Get<Device>()->SetCursor(looks ? Cursor::Locked : Cursor::Free);
}

void MoveCamera::LookRotation(float right, float up) {
  m_CharacterTargetRot = m_CharacterTargetRot * Quat::AngleAxis(right * m_XSensitivity, Vec3::Up);
  m_CameraTargetRot = m_CameraTargetRot * Quat::AngleAxis(-up * m_YSensitivity, Vec3::Right);
  m_root->SetLocalRotation(m_CharacterTargetRot);
  Utils::MainZanterCamera()->GetNode().SetLocalRotation(m_CameraTargetRot);
}

void MoveCamera::OnFixedUpdate(float) {
  const Node& camera = Utils::MainZanterCamera()->GetNode();
  m_rb->AddForce((camera.Forward() * m_thrust + camera.Right() * m_steer + camera.Up() * m_vert) * m_camSpeed,
                 ForceMode::VelocityChange);
}

void CameraDebug::OnStart() {
  Line& line = *GetNode().Find<Line>();
  line.m_isInWorld = true;
  line.SetPoints({GetNode().Position(), GetNode().Position() + GetNode().Forward()});
}

void TravelingDebugCamera::Destination::Describe(Schema<Destination>& schema) {
  using T = Destination;
  schema.Fields<&T::m_transform, &T::m_stayDuration, &T::m_travelDuration>();
}

void TravelingDebugCamera::Describe(Schema<TravelingDebugCamera>& schema) {
  using T = TravelingDebugCamera;
  schema.Fields<&T::m_Destinations>().Optional<&T::m_Camera>();
}

void MoveCamera::Describe(Schema<MoveCamera>& schema) {
  using T = MoveCamera;
  schema.Fields<&T::m_root, &T::m_XSensitivity, &T::m_YSensitivity, &T::m_camSpeed>();
}

void ServerCam::Describe(Schema<ServerCam>& schema) {
  using T = ServerCam;
  schema.Fields<&T::m_CamMode, &T::m_CamTopViewPos, &T::m_CamTopViewRot, &T::m_FollowCamOffset,
                &T::m_FollowCamLookatOffset>();
}

void ServerCollisionViewer::Describe(Schema<ServerCollisionViewer>& schema) {
  schema.Optional<&ServerCollisionViewer::m_CollisionMaterial>();
}

}  // namespace Zanter
