#include "shared/match/arena/TriggerZone.h"

#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

void TriggerZone::Describe(Schema<TriggerZone>& schema) {
  schema.Fields<&TriggerZone::m_EnabledAtStart, &TriggerZone::m_IsTriggeringRepeatable>();
  schema.Optional<&TriggerZone::m_ZoneAbility>();
}

void Pickable::Describe(Schema<Pickable>& schema) {
  schema.Fields<&Pickable::m_HasCoolDown, &Pickable::m_CooldownTime>();
}

void TriggerZone::OnAwake(ZanterBehaviourRegister& rbr) {
  NetworkedProperties().m_StateActivatedEvent.Add(Bind(this, [this](const TriggerZoneMessageData&) { Activate(); }));
  NetworkedProperties().m_StateReceivedEvent.Add(
      Bind(this, [this](const TriggerZoneMessageData&) { m_isInInitialState = false; }));
  NetworkedProperties().m_StateDeactivatedEvent.Add(Bind(this, [this] {
    Deactivate();
    m_isInInitialState = false;
  }));
  NetworkedMapIngredient::OnAwake(rbr);
  NetworkedProperties().m_IsActive = m_EnabledAtStart;  // so that the first snapshot can already deactivate it
  m_EnabledAtStart ? Activate() : Deactivate();
}

void TriggerZone::OnSwitched(bool isActivated) { GetNode().SetActive(isActivated); }

}  // namespace Zanter
