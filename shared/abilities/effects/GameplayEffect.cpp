#include "shared/abilities/effects/GameplayEffect.h"

#include "engine/type/Schema.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {
namespace {

/// Returns the attribute whose upper limit is `maximum`, or None if it isn't a limit.
GameplayAttributeType ResourceLimitedBy(GameplayAttributeType maximum) {
  using enum GameplayAttributeType;
  return maximum == MaxHealth ? Health : maximum == MaxStamina ? Stamina : maximum == MaxMana ? Mana : None;
}

}  // namespace

void GameplayEffectData::Describe(Schema<GameplayEffectData>& schema) {
  using T = GameplayEffectData;
  schema.Fields<&T::m_AbilityTags, &T::m_HasDuration, &T::m_Duration, &T::m_HasTickRate, &T::m_TickRate,
                &T::m_AttributeType, &T::m_EffecType, &T::m_Value, &T::m_IsPercent,
                &T::m_IgnoreFriendlyFireRestriction>();
}

// Requests

void GameplayEffectRequest::BuildGameplayEffectRequest(double time, GameplayEffectSpan effects, PawnProto* instigator) {
  for (const Ref<GameplayEffectData>& effect : effects) AddGameplayEffectData(effect.Get());
  m_RequestTime = time;
  m_Instigator = instigator;
}

bool GameplayEffectRequest::Add(const GameplayEffectRuntimeData& effect) {
  if (m_NextGameplayEffectIndexToAdd == MaxGameplayEffectDataCount) return false;
  m_RequestedEffectsRuntimeData[m_NextGameplayEffectIndexToAdd++] = effect;
  return true;
}

GameplayEffectRuntimeData* GameplayEffectRequest::GetGameplayEffectRequest(const GameplayEffectData* data) {
  for (auto& record : std::span(m_RequestedEffectsRuntimeData).first(m_NextGameplayEffectIndexToAdd)) {
    if (record.m_GameplayEffectData == data) return &record;
  }
  return nullptr;
}

void GameplayEffectRequest::SetGameplayEffectRuntimeValue(GameplayEffectSpan effects, GameplayAttributeType attribute,
                                                          float value, bool isMultiplier) {
  for (const Ref<GameplayEffectData>& effect : effects) {
    if (!effect || effect->m_AttributeType != attribute) continue;
    if (GameplayEffectRuntimeData* record = GetGameplayEffectRequest(effect.Get())) {
      record->m_Value = isMultiplier ? record->m_Value * value : value;
    }
  }
}

// Effects

void GameplayEffect::Activate(const GameplayEffectRuntimeData& effect, GameplayAttributes& attributes, PawnProto& owner,
                              PawnProto* instigator) {
  m_EffectRuntimeData = effect;
  m_AttributesToAffect = &attributes;
  m_Owner = &owner;
  m_Instigator = instigator;
  m_Alive = true;
  m_StartTime = owner.World().EngineTime();
  m_TickTimer = 0;
}

void GameplayEffect::Tick(float deltaTime) {
  if (!Data().m_HasTickRate) {
    Apply();
    return Deactivate();
  }
  m_TickTimer += deltaTime;
  if (m_TickTimer >= Data().m_TickRate) {
    m_TickTimer = 0;
    Apply();
  }
  if (m_Owner->World().EngineTime() > m_StartTime + double(Data().m_Duration)) Deactivate();
}

bool GameplayEffect::IsFriendlyFire() const {
  return Data().m_AttributeType == GameplayAttributeType::Health && Data().m_EffecType == GameplayEffectType::Add &&
         m_EffectRuntimeData.m_Value <= 0 && m_Instigator && m_Instigator->GetTeamId() == m_Owner->GetTeamId();
}

void GameplayEffect::Apply() const {
  const GameplayEffectData& data = Data();
  if (data.m_AttributeType >= GameplayAttributeType::Count) return;
  float amount = m_EffectRuntimeData.m_Value;
  if (IsFriendlyFire()) {
    const FriendlyFire rules = m_Owner->World().FriendlyFireRules();
    if (!rules.m_IsOn && !data.m_IgnoreFriendlyFireRestriction) return;
    amount *= rules.m_DamageMultiplier;
  }

  GameplayAttribute& attribute = (*m_AttributesToAffect)[data.m_AttributeType];
  const float before = attribute.Value();
  const float stored = attribute.ModifyValue(amount, data.m_EffecType, data.m_IsPercent);
  const GameplayAttributeType resource = ResourceLimitedBy(data.m_AttributeType);
  if (resource != GameplayAttributeType::None) (*m_AttributesToAffect)[resource].ModifyMaximum(stored);
  m_Owner->AbilitySystem().Events().m_EffectApplied.Raise(*this, attribute.Value() - before);
}

bool WillPawnDie(const PawnProto& pawn, GameplayEffectSpan effects) {
  float health = pawn.GetAttributeValue(GameplayAttributeType::Health);
  for (const Ref<GameplayEffectData>& effect : effects) {
    if (effect && effect->m_AttributeType == GameplayAttributeType::Health) health += effect->m_Value;
  }
  return health <= 0;
}

}  // namespace Zanter
