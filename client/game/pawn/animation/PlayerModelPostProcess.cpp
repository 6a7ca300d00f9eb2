#include "client/game/pawn/animation/PlayerModelPostProcess.h"

#include "base/utils/LayerInfo.h"
#include "engine/physics/Physics.h"
#include "engine/world/World.h"
#include "shared/assets/GlobalConfigsAsset.h"

namespace Zanter {

void PlayerModelPostProcess::OnStart() {
  m_animator = GetNode().Find<Animator>();
  if (!m_animator) return;
  m_settings = GetWorld().Get<GlobalConfigsAsset>();
  for (Foot* foot : {&m_rightFoot, &m_leftFoot}) foot->m_bone = m_animator->Find(foot->m_part);
  m_animator->m_beforeIk.Add(Bind<&PlayerModelPostProcess::OnAnimatorIK>(this));
}

void PlayerModelPostProcess::OnDestroying() {
  if (!m_animator) return;
  m_animator->m_beforeIk.RemoveAllOf(this);
  for (const Foot* foot : {&m_rightFoot, &m_leftFoot}) m_animator->SetGoal(foot->m_part, {});
}

bool PlayerModelPostProcess::IsFeetIkEnabled() const { return m_animator && m_settings && m_settings->m_EnableFeetIk; }
float PlayerModelPostProcess::AnkleHeight() const { return m_settings->m_PlayerWheelSizeOffset + FootHeight; }

std::optional<float> PlayerModelPostProcess::DistanceToGround(Vec3 from, Vec3 direction) const {
  const auto hit = Physics::Of(GetWorld()).Raycast({from, direction}, 1, {.m_layers = 1u << LayerInfo::WorldLayerID});
  return hit ? std::optional(hit->m_distance) : std::nullopt;
}

// Feet

void PlayerModelPostProcess::OnAnimatorIK() {
  for (Foot* foot : {&m_rightFoot, &m_leftFoot}) {
    const Animator::Goal goal = IsFeetIkEnabled() && foot->m_bone ? FindGoal(*foot) : Animator::Goal();
    foot->m_weight = goal.m_weight;
    m_animator->SetGoal(foot->m_part, goal);
  }
}

/// Searches for the ground in the direction of the shin.
Animator::Goal PlayerModelPostProcess::FindGoal(const Foot& foot) const {
  const Vec3 ankle = foot.m_bone->Position(), down = (ankle - foot.m_bone->Parent()->Position()).Normalized();
  const std::optional<float> distance = DistanceToGround(ankle, down);
  if (!distance) return {};
  const float gap = *distance - FootHeight;
  const float wanted = gap <= 0 ? 1 : InverseLerp(m_settings->m_FeetIkBlendOutDistance, 0, gap);
  const float blend = m_settings->m_FeetIkBlendOutFactor * GetWorld().GetTime().Delta();
  return {.m_position = ankle + down * (*distance - AnkleHeight()), .m_weight = Lerp(foot.m_weight, wanted, blend)};
}

// Toes

void PlayerModelPostProcess::OnLateUpdate(float) {
  if (!IsFeetIkEnabled() || !m_settings->m_EnableToeAdjust) return;
  for (const Foot* foot : {&m_leftFoot, &m_rightFoot}) {
    if (foot->m_bone) AdjustToe(*foot->m_bone);
  }
}

void PlayerModelPostProcess::AdjustToe(Node& foot) const {
  constexpr float toeLength = 0.25f;
  const Vec3 up = GetNode().Up(), ankle = foot.Position();
  const Vec3 facing = foot.Children().empty()
                          ? ProjectOnPlane(Vec3::One, up)
                          : ProjectOnPlane(foot.Children().front()->Position() - ankle, up).Normalized();
  const std::optional<float> distance = DistanceToGround(ankle + facing * toeLength, -up);
  if (!distance) return;
  const float gap = *distance - AnkleHeight(), max = m_settings->m_ToeAdjustMaxAngle;
  const float fade = gap <= 0 ? 1 : InverseLerp(m_settings->m_ToeAdjustBlendOutDistance, 0, gap);
  const float angle = Clamp(gap / AnkleHeight() * DegreesPerRadian, -max, max) * fade;
  foot.SetLocalRotation(foot.LocalPose().m_rotation * Quat::AngleAxis(-angle, Vec3::Up));
}

}  // namespace Zanter
