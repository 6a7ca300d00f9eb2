/*
 * Plays one effect made of particles, trails and lights, and places it on a body as a preset asks.
 * OnAwake collects the parts, so it has to run before Play or Stop can reach them. Play places the
 * node first and then starts the parts; OnUpdate counts the time and leads through Stopping to
 * Stop. Both raise an event, by which pools and sequences learn that they can go on or take the
 * effect back.
 */
#include "client/vfx/effects/ZanterFXBase.h"

#include "client/foundation/utils/TransformDeepChildExtension.h"
#include "client/match/root/GameManager.h"
#include "client/pawn/animation/SwipeAttackPrecisionHandler.h"
#include "client/startup/boot/Main.h"
#include "client/vfx/data/EventVFXPreset.h"
#include "engine/animation/Animator.h"
#include "engine/particles/Particles.h"
#include "engine/render/Light.h"
#include "engine/render/Line.h"
#include "engine/type/Enum.h"

namespace Zanter {
namespace {

/// The animator's own node stands in for a bone that the body lacks.
Node& ComputeBoneReferential(Node* referential, Animator& animator, const VFXPreset& preset) {
  Node& body = animator.GetNode();
  // Without a bone reference the caller's node is the place itself; with one, the caller's node is
  // not looked at.
  if (!preset.m_UseBoneReference) return referential ? *referential : body;
  const std::string_view name =
      preset.m_UseTargetReference ? NameOf(preset.m_HandReferenceTarget) : std::string_view(preset.m_BoneReference);
  Node* bone = name.empty() ? nullptr : TransformDeepChildExtension::FindDeepChild(body, name);
  return bone ? *bone : body;
}

Quat TurnOfSwipe(VFXPResetRotationOption option, const Animator& animator, const Node& bone, const Node& effect) {
  const Ref<GameManager> match = Main::Instance ? Main::Instance->GameManager() : nullptr;
  const PawnProto* pawn = match ? match->GetPawnProtoFromVisual(animator.GetNode()) : nullptr;
  const SwipeAttackPrecisionHandler* swipe = pawn ? SwipeAttackPrecisionHandler::Of(*pawn) : nullptr;
  if (!swipe) return Quat::Identity;
  const Quat turn = option == VFXPResetRotationOption::FPSwipeAttackPlane
                        ? Quat::FromTo(bone.Forward(), swipe->SwipeAttackDir())
                        : Quat::AngleAxis(animator.Get(SwipeAttackPrecisionHandler::HashSwipeUnitAngle), Vec3::Forward);
  // The result is multiplied onto the right of the effect's rotation R, so the turn T is wrapped:
  // R * (R⁻¹ * T * R) = T * R. It thus acts about outer axes and not about those of the effect.
  return effect.Rotation().Inverse() * turn * effect.Rotation();
}

Quat GetRotationOverride(const VFXPreset& preset, const Animator& animator, const Node& bone, const Node& effect) {
  using enum VFXPResetRotationOption;
  const VFXPResetRotationOption option = preset.m_SelectedOrientationId;
  switch (option) {
    case None: return preset.m_RotationOverride;
    case X: return Quat::LookRotation(Vec3::Right);
    case Y: return Quat::LookRotation(Vec3::Up);
    case Z: return Quat::LookRotation(Vec3::Forward);
    case Negative_X: return Quat::LookRotation(-Vec3::Right);
    case Negative_Y: return Quat::LookRotation(-Vec3::Up);
    case Negative_Z: return Quat::LookRotation(-Vec3::Forward);
    // Both swipe options end here; they need the pawn's swipe handler, and give no turn without
    // it.
    default: return TurnOfSwipe(option, animator, bone, effect);
  }
}

}  // namespace

int32_t GuidContainer::TemplateGuidHashCode() const {
  // Zero means not computed yet, so the lowest bit is set to keep a real hash from being zero: 8
  // becomes 9. The value of std::hash may differ between builds, so it is no good for saving or
  // sending.
  if (m_templateGuidHashCode == 0 && !m_templateGuid.empty()) {
    m_templateGuidHashCode = int32_t(std::hash<std::string>()(m_templateGuid) | 1);
  }
  return m_templateGuidHashCode;
}

void ZanterFXBase::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, true, 1000);
  m_home = GetNode().Parent();
  m_particleSystem = GetNode().Find<Particles>(In::Children);
  m_childrenTrailRenderers = GetNode().FindAll<Trail>();
  m_childrenLights = GetNode().FindAll<Light>();
  // Stop may shorten the trails, so their own lengths are kept here under the same index for Play
  // to restore.
  for (const Ref<Trail>& trail : m_childrenTrailRenderers) m_defaultStartTime.push_back(trail->m_seconds);
}

void ZanterFXBase::OnStart() {
  if (m_autoPlayOnStart) Play(nullptr, nullptr, nullptr);
}

bool ZanterFXBase::HasParticleSystem() const { return bool(GetNode().Find<Particles>(In::Children)); }

bool ZanterFXBase::IsFXEmitting() const {
  // Within this class only Stop ends the growing of a trail, so an effect with growing trails and
  // no time limit goes on until it is stopped.
  return (m_particleSystem && m_particleSystem->IsAlive()) ||
         std::ranges::any_of(m_childrenTrailRenderers, [](const Ref<Trail>& trail) { return trail->m_isGrowing; });
}

void ZanterFXBase::Play(Node* referential, Animator* animator, const VFXPreset* preset) {
  // Stop counts up as well, so a number remembered from one play no longer matches once that play
  // was stopped or replaced.
  ++m_playNumber;
  InitializeInternal(referential, animator, preset);
  if (m_particleSystem) {
    m_curFxState = FxState::Playing;
    m_particleSystem->Clear();
    m_particleSystem->Play();
  }
  for (size_t i = 0; i < m_childrenTrailRenderers.size(); ++i) {
    Trail& trail = *m_childrenTrailRenderers[i];
    // The node has been moved by now; clearing after the move keeps old points from being joined
    // to the new place.
    trail.Clear();
    trail.GetNode().SetActive(true);
    trail.m_isGrowing = true;
    trail.m_seconds = m_defaultStartTime[i];
  }
  for (const Ref<Light>& light : m_childrenLights) light->GetNode().SetActive(true);
}

void ZanterFXBase::InitializeInternal(Node* referential, Animator* animator, const VFXPreset* preset) {
  m_timeCounter = 0;
  // A node cannot be its own parent, hence the second test.
  if (referential && referential != &GetNode()) GetNode().SetParent(*referential, Keeping::LocalPose);
  // Without a preset m_maxLifeTime stays as it is, which is zero after a Stop: the effect then
  // lasts as long as it emits.
  if (!preset || !animator) return;
  m_maxLifeTime = preset->m_MaxDuration;
  m_stoppingTime = preset->m_StoppingDuration;
  m_trailEndTime = preset->m_TrailRendererEndTime;
  Place(ComputeBoneReferential(referential, *animator, *preset), *animator, *preset);
}

void ZanterFXBase::Place(Node& bone, Animator& animator, const VFXPreset& preset) {
  Node& node = GetNode();
  // A following effect hangs on the bone and moves with it. Any other takes the bone's position
  // and rotation just once, then stays with the animator's node or, if it keeps its world
  // position, with the parent it had in OnAwake.
  if (preset.m_UseBoneReference && preset.m_FollowBoneReference) {
    node.SetParent(bone, Keeping::LocalPose);
  } else {
    node.SetParent(preset.m_KeepWorldPosition && m_home ? *m_home : animator.GetNode());
    node.SetPosition(bone.Position());
    node.SetRotation(bone.Rotation());
  }
  const Quat turn = GetRotationOverride(preset, animator, bone, node) * Quat::FromEuler(preset.m_RotationOffsetEuler);
  const Pose pose = node.LocalPose();
  // Position and rotation are added to the local pose, but the scale replaces the old one.
  node.SetLocalPose({pose.m_position + preset.m_PositionOffset, pose.m_rotation * turn, preset.m_ScaleOffset});
}

void ZanterFXBase::OnUpdate(float deltatime) {
  if (m_curFxState == FxState::Stopped) return;
  m_timeCounter += deltatime;
  const bool isPlaying = m_curFxState == FxState::Playing;
  // With a duration of 5 and a stopping time of 1, Stopping comes at 4 seconds and Stop at 5. With
  // no duration, the end of emission leads to Stopping, and the next update to Stop.
  const float end = m_maxLifeTime - (isPlaying ? m_stoppingTime : 0);
  if (m_maxLifeTime > 0 ? m_timeCounter < end : IsFXEmitting()) return;
  isPlaying ? Stopping() : Stop(false);
}

void ZanterFXBase::Stopping() {
  m_curFxState = FxState::Stopping;
  m_fxStopping.Raise(*this);
}

void ZanterFXBase::Stop(bool forceClear) {
  if (!m_particleSystem) return;
  ++m_playNumber;
  m_timeCounter = m_maxLifeTime = 0;
  m_particleSystem->Stop();
  if (forceClear) m_particleSystem->Clear();
  for (const Ref<Trail>& trail : m_childrenTrailRenderers) {
    trail->m_isGrowing = false;
    // A negative end time leaves the trails at their present length.
    if (m_trailEndTime >= 0) trail->m_seconds = m_trailEndTime;
  }
  for (const Ref<Light>& light : m_childrenLights) light->GetNode().SetActive(false);
  // Raised last, because a pool that listens may switch the node off and reset its pose at once.
  m_fxStopped.Raise(*this);
}

}  // namespace Zanter
