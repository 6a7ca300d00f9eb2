#include "client/game/pawn/drone/DroneVisual.h"

#include "engine/object/Node.h"
#include "engine/type/Schema.h"
#include "shared/netcode/messages/pawn/DroneStateMessageData.h"

namespace Zanter {
namespace {

void Spin(Node& node, float degrees) {
  node.SetLocalRotation((node.LocalPose().m_rotation * Quat::AngleAxis(degrees, Vec3::Up)).Normalized());
}

}  // namespace

void DroneVisual::Describe(Schema<DroneVisual>& schema) {
  using T = DroneVisual;
  schema.Fields<&T::m_rotorSpeed, &T::m_holoSpeed, &T::m_droneHierarchy, &T::m_droneVisualHierarchy,
                &T::m_droneSpotLightBeam, &T::m_rotors, &T::m_eye, &T::m_twitchHolo>();
}

void DroneVisual::OnDroneState(const DroneStateClass& state) {
  if (state.m_position.IsFinite() && state.m_rotation.IsFinite()) {
    m_pose = {state.m_position, state.m_rotation.Normalized()};
  }
  if (state.m_eyeLookAt.IsFinite()) m_eyeLookAt = state.m_eyeLookAt;
}

void DroneVisual::ShowDrone(bool show) {
  for (const Ref<Node>& part : {m_droneHierarchy, m_droneVisualHierarchy, m_droneSpotLightBeam}) part->SetActive(show);
}

void DroneVisual::OnUpdate(float deltatime) {
  constexpr float FollowSpeed = 15;  // share of the remaining distance that it covers in a second, at short frames
  if (m_pose) {
    const float share = Clamp01(deltatime * FollowSpeed);
    GetNode().SetPosition(Lerp(GetNode().Position(), m_pose->m_position, share));
    GetNode().SetRotation(Slerp(GetNode().Rotation(), m_pose->m_rotation, share));
  }
  m_eye->SetRotation(Slerp(m_eye->Rotation(), Quat::LookRotation(m_eyeLookAt), deltatime * 10));
  for (const Ref<Node>& rotor : m_rotors) Spin(*rotor, m_rotorSpeed * deltatime);
  Spin(*m_twitchHolo, m_holoSpeed * deltatime);
}

void DroneRotorRotate::OnUpdate(float deltatime) { Spin(GetNode(), deltatime * 1000); }

}  // namespace Zanter
