#include "client/game/vfx/effects/ZanterFXBase.h"

#include "client/game/pawn/animation/EventVFXPreset.h"
#include "engine/animation/Animator.h"
#include "engine/data/Crc32.h"
#include "engine/particles/Particles.h"
#include "engine/world/World.h"
#include "shared/pawn/core/ISimulationWorld.h"

namespace Zanter {

int32_t GuidContainer::TemplateGuidHashCode() const {
  if (m_templateGuidHashCode == 0 && !m_templateGuid.empty()) {
    m_templateGuidHashCode = int32_t(std::max(Crc32::Get(m_templateGuid), 1u));
  }
  return m_templateGuidHashCode;
}

void ZanterFXBase::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, true, 1000);
  m_home = GetNode().Parent();
  m_particleSystem = GetNode().Find<Particles>(In::Children);
  m_trailsAndLights.Collect(GetNode());
}

void ZanterFXBase::OnStart() {
  if (m_autoPlayOnStart) Play(m_referencial.Get(), nullptr, nullptr);
}

bool ZanterFXBase::HasParticleSystem() const { return bool(GetNode().Find<Particles>(In::Children)); }

bool ZanterFXBase::IsFXEmitting() const {
  return (m_particleSystem && m_particleSystem->IsAlive()) || m_trailsAndLights.IsEmitting();
}

void ZanterFXBase::Play(Node* referential, Animator* animator, const VFXPreset* preset) {
  ++m_playNumber;
  InitializeInternal(referential, animator, preset);
  if (m_particleSystem) {
    m_curFxState = FxState::Playing;
    m_particleSystem->Clear();
    m_particleSystem->Play();
  }
  m_trailsAndLights.Start();
}

void ZanterFXBase::InitializeInternal(Node* referential, Animator* animator, const VFXPreset* preset) {
  m_timeCounter = 0;
  m_referencial = referential;
  if (referential && referential != &GetNode()) GetNode().SetParent(*referential, Keeping::LocalPose);
  if (!preset || !animator) return;
  m_maxLifeTime = preset->m_MaxDuration;
  m_stoppingTime = preset->m_StoppingDuration;
  m_trailEndTime = preset->m_TrailRendererEndTime;
  Place(preset->ComputeBoneReferential(referential, *animator), *animator, *preset);
}

void ZanterFXBase::Place(Node& bone, Animator& animator, const VFXPreset& preset) {
  Node& node = GetNode();
  if (preset.m_UseBoneReference && preset.m_FollowBoneReference) {
    node.SetParent(bone, Keeping::LocalPose);
  } else {
    node.SetParent(preset.m_KeepWorldPosition && m_home ? *m_home : animator.GetNode());
    node.SetPosition(bone.Position());
    node.SetRotation(bone.Rotation());
  }
  const ISimulationWorld* match = GetWorld().Get<ISimulationWorld>();
  const PawnProto* pawn = match ? match->GetPawnProtoFromVisual(animator.GetNode()) : nullptr;
  const Quat rotation =
      preset.GetRotationOverride(&animator, pawn, &node) * Quat::FromEuler(preset.m_RotationOffsetEuler);
  const Pose pose = node.LocalPose();
  node.SetLocalPose({pose.m_position + preset.m_PositionOffset, pose.m_rotation * rotation, preset.m_ScaleOffset});
}

void ZanterFXBase::OnUpdate(float deltatime) {
  if (m_curFxState == FxState::Stopped) return;
  m_timeCounter += deltatime;
  const bool isPlaying = m_curFxState == FxState::Playing;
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
  m_trailsAndLights.Stop(m_trailEndTime);
  m_referencial = nullptr;
  m_fxStopped.Raise(*this);
}

}  // namespace Zanter
