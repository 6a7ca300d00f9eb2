// The parts of the ability system that only a server uses.
#include "shared/abilities/data/AbilityKindsData.h"
#include "shared/abilities/effects/ActiveGameplayEffects.h"
#include "shared/abilities/system/AbilityParameters.h"
#include "shared/abilities/system/AbilityPools.h"
#include "shared/abilities/system/AbilityRequest.h"
#include "shared/abilities/system/BaseAbility.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnSettings.h"

#include <algorithm>
#include <cmath>

namespace Zanter {

void AbilitySystemHandler::EnableAuthority() {
  m_AbilitiesUpdateType = AbilitiesUpdateType::Full;
  InitializeEffects();
}

void AbilitySystemHandler::StartAbility(const BaseAbilityData* data, AbilityHandle parameters) {
  AbilityRequest* request = data ? CreateAbilityRequest() : nullptr;
  if (request) request->BuildStartAbilityRequest(data, parameters, AbilityOrigin::External);
}

void AbilitySystemHandler::StartHitReaction(const HitReactionAbilityData* data, PawnProto& instigator) {
  if (!data) return;
  AbilityParameters* parameters = nullptr;
  const AbilityHandle handle =
      m_PawnProto->World().AbilityParameters().RequestAbilityParameters(AbilityPoolID::HitReaction, parameters);
  if (auto* hit = static_cast<HitReactionAbilityParameters*>(parameters)) {
    hit->m_Owner = m_PawnProto;
    hit->m_Instigator = &instigator;
  }
  StartAbility(data, handle);
}

void AbilitySystemHandler::StopAbility(const BaseAbilityData* data) {
  if (AbilityRequest* request = CreateAbilityRequest()) request->BuildAbilityRequest(AbilityRequestType::Stop, data);
}

void AbilitySystemHandler::ApplyGameplayEffect(const GameplayEffectData& effect, float value, PawnProto* instigator) {
  if (m_Effects) m_Effects->Apply({&effect, value}, instigator);
}

void AbilitySystemHandler::ClearGameplayEffects() {
  const std::lock_guard lock(m_Lock);
  if (m_Effects) m_Effects->Clear();
}

void AbilitySystemHandler::InitializeAttributes() {
  if (const auto& definitions = m_PawnProto->Settings().m_AttributeDefinitions) m_Attributes = *definitions;
}

void AbilitySystemHandler::SetLockedAbilityTags(AbilityTags tags) {
  if (tags == m_LockedAbilityTags) return;
  m_EventMap.OnAbilityLockedTagsChange(std::exchange(m_LockedAbilityTags, tags), tags);
}

/// The attribute CooldownReduction shortens the cooldown by a percentage.
void AbilitySystemHandler::StartCooldown(const BaseAbilityData& data) {
  if (!HasAuthority() || !data.m_HasCooldown) return;
  const GameTime& now = CommandTime();
  const float seconds = data.m_CoolDownDuration * (1 - m_Attributes.m_CooldownReduction.Value() / 100);
  ClearCooldown(&data);
  m_ActiveCooldowns.push_back({&data, now.m_tick + int32_t(std::lround(seconds * float(now.TickRate())))});
}

void AbilitySystemHandler::ClearCooldown(const BaseAbilityData* data) {
  std::erase_if(m_ActiveCooldowns, [&](const CooldownHandle& one) { return one.m_AbilityIdentifier == data; });
}

void AbilitySystemHandler::ShortenCooldown(const BaseAbilityData* data, float seconds) {
  const GameTime& now = CommandTime();
  const int32_t end = now.m_tick + int32_t(std::lround(seconds * float(now.TickRate())));
  for (CooldownHandle& one : m_ActiveCooldowns) {
    if (one.m_AbilityIdentifier == data) one.m_EndTick = std::min(one.m_EndTick, end);
  }
}

}  // namespace Zanter
