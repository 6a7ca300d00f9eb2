#include "client/game/match/arena/TriggerZone.h"

#include "base/logging/Logs.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

void TriggerZone::Describe(Schema<TriggerZone>& schema) {
  schema.Fields<&TriggerZone::m_EnabledAtStart, &TriggerZone::m_IsTriggeringRepeatable>();
  schema.Optional<&TriggerZone::m_ZoneAbility, &TriggerZone::m_SoundSet>();
}

void Pickable::Describe(Schema<Pickable>& schema) {
  schema.Fields<&Pickable::m_HasCoolDown, &Pickable::m_CooldownTime>();
}

void TriggerZone::OnAwake(ZanterBehaviourRegister& rbr) {
  NetworkedProperties().m_StateActivatedEvent.Add(Bind(this, [this](const TriggerZoneMessageData&) {
    Activate();
    m_Initialized = false;
  }));
  NetworkedProperties().m_StateDeactivatedEvent.Add(Bind(this, [this] {
    Deactivate();
    m_Initialized = false;
  }));
  NetworkedMapIngredient::OnAwake(rbr);
  m_Initialized = true;
  m_SoundEmitter = GetNode().Find<SoundEmitter>();
  if (m_SoundSet && !m_SoundEmitter) {
    Logs::LogWarning(Logs::Cat::SOUND, "No sound emitter was found for trigger zone {0}", GetNode().Name());
  }
  m_EnabledAtStart ? Activate() : Deactivate();
}

void TriggerZone::Activate() {
  NetworkedMapIngredient::Activate();
  GetNode().SetActive(true);
  if (!m_Initialized) Play(&TriggerZoneSoundSet::m_OnSpawn);
  Play(&TriggerZoneSoundSet::m_OnIdle);
}

void TriggerZone::Deactivate() {
  NetworkedMapIngredient::Deactivate();
  GetNode().SetActive(false);
  Play(&TriggerZoneSoundSet::m_OnPickUp);
}

void TriggerZone::Play(SoundEvent TriggerZoneSoundSet::*sound) const {
  if (m_SoundSet && m_SoundEmitter) ((*m_SoundSet).*sound).Play(m_SoundEmitter);
}

}  // namespace Zanter
