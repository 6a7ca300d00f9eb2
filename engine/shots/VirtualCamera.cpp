#include "engine/shots/VirtualCamera.h"

#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Engine {
namespace {

/// All enabled virtual cameras of a world, in the order in which they were enabled.
struct VirtualCameras : std::vector<Ref<VirtualCamera>> {
  static VirtualCameras& Of(World& world) {
    VirtualCameras* const known = world.Get<VirtualCameras>();
    return known ? *known : world.Provide(std::make_shared<VirtualCameras>());
  }
};

Shot Between(const Shot& a, const Shot& b, float fraction) {
  const float eased = fraction * fraction * (3 - 2 * fraction);
  return {
      {Lerp(a.m_pose.m_position, b.m_pose.m_position, eased), Slerp(a.m_pose.m_rotation, b.m_pose.m_rotation, eased)},
      Lerp(a.m_fieldOfView, b.m_fieldOfView, eased),
      Lerp(a.m_near, b.m_near, eased)};
}

}  // namespace

void VirtualCamera::WhenEnabled() {
  const Node* parent = GetNode().Parent();
  if (!parent || !parent->Find<ClearShot>()) VirtualCameras::Of(GetWorld()).push_back(this);
}

void VirtualCamera::WhenDisabled() { std::erase(VirtualCameras::Of(GetWorld()), this); }

Shot VirtualCamera::Update(float seconds) { return Film(m_follow, m_lookAt, seconds); }

Shot VirtualCamera::Film(const Ref<Node>& follow, const Ref<Node>& lookAt, float seconds) {
  Node& node = GetNode();
  if (follow) {
    const Quat heading = Quat::LookRotation(ProjectOnPlane(follow->Forward(), Vec3::Up));
    const Vec3 target = follow->Position() + heading * m_followOffset;
    const bool snaps = seconds < 0 || m_damping <= 0;
    if (snaps) m_velocity = {};
    node.SetPosition(snaps ? target : SmoothDamp(node.Position(), target, m_velocity, m_damping, seconds));
  }
  if (lookAt) node.SetRotation(Quat::LookRotation(lookAt->Position() + m_lookAtOffset - node.Position()));
  const float phase = float(GetWorld().GetTime().Total()) * m_shakeFrequency;
  const auto swing = [&](float row) { return (Noise(phase, row) * 2 - 1) * m_shake; };
  return {{node.Position(), node.Rotation() * Quat::FromEuler(swing(0.5f), swing(7.5f), 0)}, m_fieldOfView, m_near};
}

bool ClearShot::IsClear(Vec3 from, Vec3 to) const {
  return !Physics::Of(GetWorld())
              .Raycast({from, (to - from).Normalized()}, Distance(from, to), {.m_layers = m_obstacles});
}

Shot ClearShot::Update(float seconds) {
  m_shownFor = seconds < 0 ? m_minDuration : m_shownFor + seconds;
  const bool mayCut = !m_live || !m_live->IsActive() || m_shownFor >= m_minDuration;
  Ref<VirtualCamera> best;
  Shot bestShot;
  std::tuple<bool, int, bool> bestRank;
  for (const auto& child : GetNode().Children()) {
    const Ref<VirtualCamera> camera = child->Find<VirtualCamera>();
    if (!camera || !camera->IsActive()) continue;
    const Ref<Node> target = camera->m_lookAt ? camera->m_lookAt : m_lookAt;
    const Shot shot = camera->Film(camera->m_follow ? camera->m_follow : m_follow, target, seconds);
    if (!mayCut && camera != m_live) continue;
    const bool isClear = !target || IsClear(shot.m_pose.m_position, target->Position() + camera->m_lookAtOffset);
    const std::tuple rank{isClear, camera->m_priority, camera == m_live};
    if (!best || rank > bestRank) std::tie(best, bestShot, bestRank) = std::tuple{camera, shot, rank};
  }
  if (std::exchange(m_live, best) != best || seconds < 0) m_shownFor = 0;
  return best ? bestShot : VirtualCamera::Update(seconds);
}

void CameraBrain::WhenWoken() { m_camera = GetNode().Find<Camera>(); }

Ref<VirtualCamera> CameraBrain::Choose() const {
  if (m_override) return m_override;
  Ref<VirtualCamera> best;
  for (const Ref<VirtualCamera>& camera : VirtualCameras::Of(GetWorld())) {
    if (!best || camera->m_priority >= best->m_priority) best = camera;
  }
  return best;
}

void CameraBrain::EachLateFrame() {
  const Ref<VirtualCamera> before = std::exchange(m_live, Choose());
  if (!m_live || !m_camera) return;
  const float seconds = GetWorld().GetTime().Delta();
  const bool isNew = m_live != before;
  if (isNew) {
    m_from = m_shown;
    m_blendDuration = !before ? 0 : m_override ? m_overrideBlend : m_blend;
    m_blendTime = 0;
  }
  m_blendTime += seconds;
  m_shown = m_live->Update(isNew ? -1 : seconds);
  if (m_blendTime < m_blendDuration) m_shown = Between(m_from, m_shown, m_blendTime / m_blendDuration);
  GetNode().SetWorldPose(m_shown.m_pose);
  m_camera->m_fieldOfView = m_shown.m_fieldOfView;
  m_camera->m_near = m_shown.m_near;
}

void VirtualCamera::Describe(Schema<VirtualCamera>& s) {
  using T = VirtualCamera;
  s.Fields<&T::m_priority, &T::m_followOffset, &T::m_lookAtOffset, &T::m_damping, &T::m_fieldOfView, &T::m_near,
           &T::m_shake, &T::m_shakeFrequency>();
  s.Optional<&T::m_follow, &T::m_lookAt>();
}
void ClearShot::Describe(Schema<ClearShot>& s) { s.Fields<&ClearShot::m_obstacles, &ClearShot::m_minDuration>(); }
void CameraBrain::Describe(Schema<CameraBrain>& s) { s.Fields<&CameraBrain::m_blend>(); }

}  // namespace Engine
