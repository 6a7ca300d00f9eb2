#include "server/fight/Deaths.h"

#include "shared/abilities/data/AbilityKindsData.h"
#include "shared/abilities/data/ContactResolutionSettings.h"
#include "shared/abilities/effects/GameplayEffect.h"

namespace Zanter::Server {

Deaths::Deaths(Contacts& contacts, float respawnDelay)
    : m_contacts(contacts),
      m_simulation(contacts.GetSimulation()),
      m_respawnDelay(respawnDelay),
      m_lastHarm(m_simulation.Skaters().size()) {
  m_waiting.m_RespawnInfo.reserve(m_lastHarm.size());
  for (const Skater& skater : m_simulation.Skaters()) {
    skater.Abilities().Events().m_EffectApplied.Add(Bind<&Deaths::OnEffectApplied>(this));
  }
}

Deaths::~Deaths() {
  for (const Skater& skater : m_simulation.Skaters()) skater.Abilities().Events().m_EffectApplied.RemoveAllOf(this);
}

void Deaths::OnEffectApplied(const GameplayEffect& effect, float change) {
  if (effect.Data().m_AttributeType != GameplayAttributeType::Health || change >= 0 || !effect.Instigator()) return;
  const Skater& target = *m_simulation.FindSkater(effect.Owner()->NetworkID());
  m_lastHarm[target.Index()] = {effect.Instigator()->NetworkID(), m_simulation.Tick()};
}

Skater* Deaths::AttackerOf(const Skater& skater, float withinSeconds) const {
  const Harm& harm = m_lastHarm[skater.Index()];
  const bool isRecent = m_simulation.CommandTime().DurationSinceTick(harm.m_tick) <= withinSeconds;
  return isRecent ? m_simulation.FindSkater(harm.m_attacker) : nullptr;
}

void Deaths::Tick() {
  std::vector<RespawnMessageData::Respawn>& waiting = m_waiting.m_RespawnInfo;
  const auto isDue = [](const auto& entry) { return entry.m_delay <= 0; };
  for (const auto& entry : waiting) {
    if (isDue(entry)) Revive(*m_simulation.FindSkater(entry.m_networkId));
  }
  std::erase_if(waiting, isDue);
  for (Skater& skater : m_simulation.Skaters()) {
    const PawnProto& pawn = skater.Pawn();
    if ((pawn.IsDead() || pawn.IsFallingFromMap()) && !m_waiting.Find(skater.Id())) Kill(skater);
  }
  for (auto& entry : waiting) {
    Skater& skater = *m_simulation.FindSkater(entry.m_networkId);
    if (skater.m_respawns) entry.m_delay -= m_simulation.CommandTime().TickInterval();
    if (isDue(entry)) Respawn(skater);
  }
}

const BaseAbilityData* Deaths::DeathOf(const Skater& skater) const {
  const ContactResolutionSettings* settings = m_contacts.SettingsOf(skater);
  return settings ? settings->m_DeathAbilityData.Get() : nullptr;
}

void Deaths::Kill(Skater& victim) {
  AbilitySystemHandler& abilities = victim.Abilities();
  abilities.Attributes().m_Health.ModifyValue(0, GameplayEffectType::Set, false);
  abilities.ClearGameplayEffects();
  if (const BaseAbilityData* death = DeathOf(victim)) abilities.StartAbility(death);
  m_waiting.m_RespawnInfo.push_back({victim.Id(), m_respawnDelay});
  const Skater* killer = AttackerOf(victim, KillCreditTime);
  m_died.Raise(killer ? *killer : victim, victim);
}

/// Takes effect in the next tick. Only then is the skater revived, as they would otherwise be alive where they died.
void Deaths::Respawn(Skater& skater) {
  AbilitySystemHandler& abilities = skater.Abilities();
  if (const BaseAbilityData* death = DeathOf(skater)) abilities.StopAbility(death);
  if (const auto& respawn = skater.Pawn().Settings().m_RespawnAbilityData) abilities.StartAbility(respawn.Get());
  skater.Teleport(skater.m_spawn.m_position, skater.m_spawn.m_rotation);
}

void Deaths::Revive(Skater& skater) {
  skater.Abilities().ClearGameplayEffects();
  skater.Abilities().InitializeAttributes();
  m_lastHarm[skater.Index()] = {};
  m_respawned.Raise(skater);
}

}  // namespace Zanter::Server
