#include "client/game/audio/core/SoundObjects.h"

#include "base/logging/Logs.h"
#include "client/game/audio/core/SoundController.h"
#include "engine/type/Schema.h"

namespace Tessaryn::Sound {

using Zanter::Logs;
using Zanter::SoundController;

void SoundEmitterObject::Describe(Schema<SoundEmitterObject>& schema) {
  schema.Optional<&SoundEmitterObject::m_emitter>();
}

void SoundEmitterObject::Init() {
  if (!m_emitter) m_emitter = GetNode().Find<SoundEmitter>();
  SoundController::RegisterSoundEmitterObject(this);
}

void SoundEmitterObject::Shutdown() { SoundController::UnregisterSoundEmitterObject(this); }

bool SoundEmitterObject::UpdateActiveState() {
  const bool isActive = GetNode().IsActive();
  if (std::exchange(m_isActive, isActive) != isActive) isActive ? OnActivate() : OnDeactivate();
  return isActive;
}

void SoundRtpcValueProvider::Describe(Schema<SoundRtpcValueProvider>& schema) {
  schema.Fields<&SoundRtpcValueProvider::m_rtpc>();
}

void SoundRtpcValueProvider::Init() { SoundController::RegisterSoundRtpcValueProvider(this); }
void SoundRtpcValueProvider::Shutdown() { SoundController::UnregisterSoundRtpcValueProvider(this); }

bool SoundRtpcValueProvider::LinkTo(SoundRtpcValueProvider& other) {
  if (m_linkedValueProvider) {
    Logs::LogWarning(
        Logs::Cat::SOUND,
        "SoundRtpcValueProvider - The RTPC you are trying to link is already linked to someone else.  Your "
        "result will be undefined");
    return false;
  }
  m_isLeader = true;
  other.m_isLeader = false;
  m_linkedValueProvider = &other;
  other.m_linkedValueProvider = this;
  return true;
}

bool SoundRtpcValueProvider::Unlink(SoundRtpcValueProvider& other) {
  if (m_linkedValueProvider != &other || other.m_linkedValueProvider != this) {
    Logs::LogWarning(Logs::Cat::SOUND,
                     "SoundRtpcValueProvider - Trying to unlink value providers that are not linked together.");
    return false;
  }
  for (SoundRtpcValueProvider* provider : {this, &other}) {
    provider->m_isLeader = false;
    provider->m_linkedValueProvider = {};
    if (provider->m_isActive) provider->OnDeactivate();
  }
  return true;
}

void SoundRtpcValueProvider::UpdateActiveState() {
  const bool shouldBe =
      m_isLeader && GetNode().IsActive() && m_linkedValueProvider && m_linkedValueProvider->GetNode().IsActive();
  if (shouldBe != m_isActive) shouldBe ? OnActivate() : OnDeactivate();
}

void SoundRtpcValueProvider::OnDeactivate() {
  m_rtpc.ResetGlobalValue();
  m_isActive = false;
}

void SoundRtpcValueProvider::OnUpdate() {
  UpdateActiveState();
  if (m_isActive) m_rtpc.SetGlobalValue(Distance(GetNode().Position(), m_linkedValueProvider->GetNode().Position()));
}

}  // namespace Tessaryn::Sound
