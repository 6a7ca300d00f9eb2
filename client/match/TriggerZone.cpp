/*
 * Switches a zone's node on and off together with its networked state: once on waking, by the
 * zone's own setting, and later whenever one of the two networked events arrives.
 */
#include "client/match/TriggerZone.h"

#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

void TriggerZone::Describe(Schema<TriggerZone>& schema) {
  schema.Fields<&TriggerZone::m_EnabledAtStart, &TriggerZone::m_IsTriggeringRepeatable>();
}

void Pickable::Describe(Schema<Pickable>& schema) {
  schema.Fields<&Pickable::m_HasCoolDown, &Pickable::m_CooldownTime>();
}

void TriggerZone::OnAwake(ZanterBehaviourRegister& rbr) {
  // Both handlers are bound before the base class wakes, so that an event raised from there on
  // already reaches them.
  NetworkedProperties().m_StateActivatedEvent.Add(Bind(this, [this](const TriggerZoneMessageData&) { Activate(); }));
  NetworkedProperties().m_StateDeactivatedEvent.Add(Bind(this, [this] { Deactivate(); }));
  NetworkedMapIngredient::OnAwake(rbr);
  // Comes after the base class has woken, so the zone's own setting decides how it starts.
  m_EnabledAtStart ? Activate() : Deactivate();
}

void TriggerZone::Activate() {
  NetworkedMapIngredient::Activate();
  GetNode().SetActive(true);
}

void TriggerZone::Deactivate() {
  NetworkedMapIngredient::Deactivate();
  GetNode().SetActive(false);
}

}  // namespace Zanter
