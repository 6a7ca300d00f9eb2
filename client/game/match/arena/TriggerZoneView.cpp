#include "client/game/match/arena/TriggerZoneView.h"

#include "base/logging/Logs.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "engine/object/Node.h"
#include "engine/type/Schema.h"
#include "shared/match/arena/TriggerZone.h"

namespace Zanter {

void TriggerZoneView::Describe(Schema<TriggerZoneView>& schema) { schema.Fields<&TriggerZoneView::m_SoundSet>(); }

void TriggerZoneView::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  m_SoundEmitter = GetNode().Find<SoundEmitter>();
  if (m_SoundSet && !m_SoundEmitter) {
    Logs::LogWarning(Logs::Cat::SOUND, "No sound emitter was found for trigger zone {0}", GetNode().Name());
  }
  m_zone = GetNode().Find<TriggerZone>();
  m_zone->m_switched.Add(Bind<&TriggerZoneView::OnSwitched>(this));
}

void TriggerZoneView::OnSwitched(bool isActivated) {
  if (!m_SoundSet || !m_SoundEmitter) return;
  if (!isActivated) return void(m_SoundSet->m_OnPickUp.Play(m_SoundEmitter));  // this also ends the idle sound
  if (!m_zone->IsInInitialState()) m_SoundSet->m_OnSpawn.Play(m_SoundEmitter);
  m_SoundSet->m_OnIdle.Play(m_SoundEmitter);
}

}  // namespace Zanter
