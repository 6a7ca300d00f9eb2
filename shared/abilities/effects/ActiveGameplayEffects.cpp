#include "shared/abilities/effects/ActiveGameplayEffects.h"

#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

ActiveGameplayEffects::ActiveGameplayEffects(PawnProto& owner, GameplayAttributes& attributes)
    : m_Owner(owner),
      m_Attributes(attributes),
      m_ActiveGameplayEffectPool(MaxGameplayEffectCount, &GameplayEffect::InitGameplayEffect,
                                 &GameplayEffect::ResetGameplayEffect, 10, "Active Gameplay Effect"),
      m_GameplayEffectRequestPool(10, &GameplayEffectRequest::InitGameplayEffectRequest,
                                  &GameplayEffectRequest::ResetGameplayEffectRequest, 5, "Gameplay Effect Request") {
  m_ActiveGameplayEffectIndexes.reserve(MaxGameplayEffectCount);
  m_PendingGameplayEffecRequestIndexes.reserve(size_t(m_GameplayEffectRequestPool.Size()));
}

GameplayEffectRequest& ActiveGameplayEffects::CreateRequest() {
  GameplayEffectRequest* request = nullptr;
  m_PendingGameplayEffecRequestIndexes.push_back(m_GameplayEffectRequestPool.CreateElement(request));
  return *request;
}

GameplayEffect& ActiveGameplayEffects::Activate(const GameplayEffectRuntimeData& data, PawnProto* instigator) {
  GameplayEffect* effect = nullptr;
  m_ActiveGameplayEffectIndexes.push_back(m_ActiveGameplayEffectPool.CreateElement(effect));
  effect->Activate(data, m_Attributes, m_Owner, instigator);
  return *effect;
}

AbilityTags ActiveGameplayEffects::ProcessPendingRequests() {
  AbilityTags tags = AbilityTags::None;
  for (const int32_t id : m_PendingGameplayEffecRequestIndexes) {  // no request is added during this loop
    const GameplayEffectRequest& request = *m_GameplayEffectRequestPool.GetElement(id);
    for (const GameplayEffectRuntimeData& effect : request.RequestedEffects()) {
      if (!effect.m_GameplayEffectData) break;
      tags |= Activate(effect, request.Instigator()).GetTags();
    }
    m_GameplayEffectRequestPool.ReturnToPool(id);
  }
  m_PendingGameplayEffecRequestIndexes.clear();
  return tags;
}

void ActiveGameplayEffects::SavePending(UnreplicatedPawnState::Effects& record) {
  record.m_Count = 0;
  for (const int32_t id : m_PendingGameplayEffecRequestIndexes) {
    for (const GameplayEffectRuntimeData& effect : m_GameplayEffectRequestPool.GetElement(id)->RequestedEffects()) {
      if (record.m_Count < record.m_Effects.size()) record.m_Effects[record.m_Count++] = effect;
    }
  }
}

void ActiveGameplayEffects::RestorePending(const UnreplicatedPawnState::Effects& record) {
  DropPendingRequests();
  for (const GameplayEffectRuntimeData& effect : std::span(record.m_Effects).first(record.m_Count)) {
    GameplayEffectRequest& request = CreateRequest();
    request.BuildGameplayEffectRequest(m_Owner.World().EngineTime(), {}, &m_Owner);
    request.Add(effect);
  }
}

AbilityTags ActiveGameplayEffects::Update(float deltaTime) {
  std::erase_if(m_ActiveGameplayEffectIndexes, [&](int32_t id) {
    if (m_ActiveGameplayEffectPool.GetElement(id)->Alive()) return false;
    m_ActiveGameplayEffectPool.ReturnToPool(id);
    return true;
  });
  AbilityTags tags = AbilityTags::None;
  for (size_t i = 0; i < Count(); ++i) {  // by index, because effects may add or end others
    GameplayEffect& effect = *m_ActiveGameplayEffectPool.GetElement(m_ActiveGameplayEffectIndexes[i]);
    if (!effect.Alive()) continue;
    effect.Tick(deltaTime);
    tags |= effect.GetTags();
  }
  return tags;
}

void ActiveGameplayEffects::Apply(const GameplayEffectRuntimeData& data, PawnProto* instigator) {
  GameplayEffect& effect = Activate(data, instigator);
  if (!effect.Data().m_HasTickRate) effect.Tick(0);
}

void ActiveGameplayEffects::Clear() {
  for (const int32_t id : m_ActiveGameplayEffectIndexes) m_ActiveGameplayEffectPool.GetElement(id)->Deactivate();
  DropPendingRequests();
}

void ActiveGameplayEffects::DropPendingRequests() {
  for (const int32_t id : m_PendingGameplayEffecRequestIndexes) m_GameplayEffectRequestPool.ReturnToPool(id);
  m_PendingGameplayEffecRequestIndexes.clear();
}

}  // namespace Zanter
