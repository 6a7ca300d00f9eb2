#include "client/game/audio/hooks/SceneSounds.h"

#include "base/utils/LayerInfo.h"
#include "client/game/audio/core/SoundController.h"
#include "engine/particles/Particles.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

namespace Tessaryn::Sound {

using Zanter::SoundController;

void SoundArenaController::Describe(Schema<SoundArenaController>& schema) {
  schema.Fields<&SoundArenaController::m_arenaAmbiance, &SoundArenaController::m_arenaReverb>();
}

void SoundArenaController::Init() {
  m_arenaAmbiance.Play();
  SoundController::SetMainAux(m_arenaReverb.GetID());
}

void SoundArenaController::Shutdown() {
  SoundController::SetMainAux(0);
  m_arenaAmbiance.Stop(200);
}

// Animations

void SoundAnimationComponent::Describe(Schema<SoundAnimationComponent>& schema) {
  using T = SoundAnimationComponent;
  schema.Optional<&T::m_emitter>().Fields<&T::m_playOnDefaultEmitter>().Calls<&T::PlaySound>();
}

void SoundAnimationComponent::PlaySound(Ref<SoundEventData> data) {
  if (!m_emitter) m_emitter = GetNode().Find<SoundEmitter>(In::Children);
  if (data) data->m_Event.Play(m_playOnDefaultEmitter ? SoundController::DefaultEmitter() : m_emitter);
}

void SoundMaterial::Describe(Schema<SoundMaterial>& schema) { schema.Optional<&SoundMaterial::m_soundMaterialData>(); }

void SoundMaterial::ApplyGroundBelow(SoundEmitter& emitter, int layer) {
  const Ray down{emitter.GetNode().Position(), -Vec3::Up};
  const auto hit = Physics::Of(emitter.GetWorld()).Raycast(down, 2, {.m_layers = 1u << layer});
  const Ref<SoundMaterial> material =
      hit && hit->m_collider ? hit->m_collider->GetNode().Find<SoundMaterial>() : nullptr;
  if (material && material->MaterialData()) material->MaterialData()->m_materialSwitch.SetSwitch(&emitter);
}

void SoundAnimationComponentNPC::Describe(Schema<SoundAnimationComponentNPC>& schema) {
  using T = SoundAnimationComponentNPC;
  schema.Fields<&T::m_footstepSound>().Calls<&T::PlayFootstep, &T::UpdateSurfaceMaterial>();
}

void SoundAnimationComponentNPC::PlayFootstep() {
  if (m_playOnDefaultEmitter || !m_emitter) return;
  UpdateSurfaceMaterial();
  m_footstepSound.Play(m_emitter);
}

void SoundAnimationComponentNPC::UpdateSurfaceMaterial() {
  if (m_emitter) SoundMaterial::ApplyGroundBelow(*m_emitter, Zanter::LayerInfo::m_defaultLayerID);
}

// Particles

void SoundParticle::Describe(Schema<SoundParticle>& schema) {
  schema.Fields<&SoundParticle::m_startCycleSound, &SoundParticle::m_burstSound, &SoundParticle::m_particleSystem>();
}

void SoundParticle::Tick() {
  if (!UpdateActiveState() || !m_particleSystem) return;
  const float time = m_particleSystem->TimeInCycle(), timeBefore = std::exchange(m_previousProgressTime, time);
  if (time < timeBefore || (time > 0 && timeBefore == 0)) m_startCycleSound.Play(Emitter());
  const float remaining = m_particleSystem->LifeLeftOfNewest();
  if (remaining > std::exchange(m_previousRemainingTime, remaining)) m_burstSound.Play(Emitter());
}

}  // namespace Tessaryn::Sound
