#include "client/game/vfx/effects/VFXPresetTrack.h"

#include "client/game/pawn/animation/AnimationEventPresets.h"
#include "engine/animation/Animator.h"
#include "engine/particles/Particles.h"
#include "engine/world/World.h"

namespace Zanter {

std::unique_ptr<Playable> VFXPresetClip::CreatePlayable(const TimelineContext&) const {
  auto playable = std::make_unique<VFXPresetPlayable>();
  playable->m_startTime = m_start;
  return playable;
}

std::unique_ptr<Playable> VFXPresetTrack::CreateTrackMixer(const TimelineContext& context) {
  auto mixer = std::make_unique<VFXPresetMixer>(m_VFXPresetMixer);
  mixer->Bind(context, GetStartTimeOffset());
  return mixer;
}

void VFXPresetTrack::Describe(Schema<VFXPresetTrack>& schema) { schema.Fields<&VFXPresetTrack::m_VFXPresetMixer>(); }

// VFXPresetMixer

void VFXPresetMixer::Describe(Schema<VFXPresetMixer>& schema) {
  schema.Fields<&VFXPresetMixer::m_characterReference>();
  schema.Optional<&VFXPresetMixer::m_VFXPreset>();
}

void VFXPresetMixer::Bind(const TimelineContext& context, float startTime) {
  m_VFXRootTransform = context.m_bound;
  m_particleSystem = context.m_bound ? context.m_bound->Find<Particles>(In::Children) : nullptr;
  m_character = context.m_player.Binding(m_characterReference);
  m_startTime = startTime;
}

void VFXPresetMixer::OnGraphStart() {
  if (!m_particleSystem) return;
  m_SubSystems = m_particleSystem->GetNode().FindAll<Particles>();
  m_localPositions.clear();
  for (const Ref<Particles>& system : m_SubSystems) {
    m_localPositions.push_back(system == m_particleSystem ? Vec3::Zero : system->GetNode().LocalPose().m_position);
  }
  m_reference = GetReferenceTranform();
  m_particleSystem->Stop();
}

Ref<Node> VFXPresetMixer::GetReferenceTranform() const {
  const Ref<Animator> animator = m_character ? m_character->Find<Animator>(In::Children) : nullptr;
  if (!m_VFXPreset || !animator) return m_VFXRootTransform;
  return &m_VFXPreset->m_EventVFXPreset.ComputeBoneReferential(nullptr, *animator);
}

void VFXPresetMixer::ProcessFrame(float timelineTime, float) {
  constexpr float LongestFrame = 0.25f;  // seconds; the clock limits frames to this duration
  if (!m_particleSystem) return;
  const float time = timelineTime - m_startTime;
  const bool wasRunning = std::exchange(m_isRunning, time >= 0);
  if (time > std::exchange(m_previousTime, time) || !wasRunning) AlignToTarget(wasRunning ? time : 0);
  if (!m_isRunning) {
    m_particleSystem->Stop();
    return m_particleSystem->Clear();
  }
  // The particle system advances by itself. It is only corrected after a jump on the timeline.
  const float tolerance = Max(LongestFrame, 2 * m_particleSystem->GetWorld().GetTime().SmoothDelta());
  if (!wasRunning || Abs(time - m_particleSystem->TimePlayed()) > tolerance) ResetSimulation(time);
}

void VFXPresetMixer::AlignToTarget(float time) const {
  if (!m_reference || !m_VFXPreset || m_reference == m_VFXRootTransform) return;
  const EventVFXPreset& preset = m_VFXPreset->m_EventVFXPreset;
  if (!(preset.m_FollowBoneReference && preset.m_UseBoneReference) && time > 0) return;
  Node& root = *m_VFXRootTransform;
  root.SetPosition(m_reference->Position());
  root.SetLocalPosition(root.LocalPose().m_position + preset.m_PositionOffset);
  root.SetRotation(m_reference->Rotation() * Quat::FromEuler(preset.m_RotationOffsetEuler));
  root.SetLocalScale(Scale(m_reference->LocalPose().m_scale, preset.m_ScaleOffset));
  if (m_particleSystem->m_speed == Vec2()) UpdateParticlesPositions();
}

/// A system with a single particle that doesn't move is a glow, which must follow its node.
void VFXPresetMixer::UpdateParticlesPositions() const {
  for (size_t i = 0; i < m_SubSystems.size(); ++i) {
    if (!m_SubSystems[i] || m_SubSystems[i]->m_maxCount != 1) continue;
    m_SubSystems[i]->MoveNewest(m_particleSystem->GetNode().Position() + m_localPositions[i]);
  }
}

/// A single step is sufficient, because the position of a particle only depends on its age.
void VFXPresetMixer::ResetSimulation(float time) const {
  m_particleSystem->Clear();
  m_particleSystem->Play();
  m_particleSystem->Simulate(time);
}

}  // namespace Zanter
