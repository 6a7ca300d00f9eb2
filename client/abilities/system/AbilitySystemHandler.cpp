/*
 * Carries a pawn's attributes and locked tags into and out of state messages, and finds where a
 * prediction missed an ability that the server ran. A remote state overwrites the attributes each
 * time, a local one only in a rollback. The attribute slots of a message follow the order of
 * GameplayAttributeType, so both ends must agree on that order.
 */
#include "client/abilities/system/AbilitySystemHandler.h"

#include "client/netcode/messages/ProtoStateLocalMessageData.h"
#include "client/netcode/messages/ProtoStateRemoteMessageData.h"
#include "client/pawn/core/PawnProto.h"
#include "client/pawn/data/PawnSettings.h"
#include "client/pawn/prediction/PawnPredictionContext.h"

#include <algorithm>
#include <span>

namespace Zanter {

void AbilitySystemHandler::OnInitialize(PawnProto& owner) {
  // Only the address is kept, so the settings must outlive this handler. Uses reads through it
  // without a null check.
  m_PawnSettings = &owner.Settings();
  if (m_PawnSettings->m_AttributeDefinitions) m_Attributes = *m_PawnSettings->m_AttributeDefinitions;
}

bool AbilitySystemHandler::Uses(GameplayAttributeType type) const {
  switch (type) {
    case GameplayAttributeType::Stamina:
    case GameplayAttributeType::MaxStamina: return m_PawnSettings->m_UseStaminaResource;
    case GameplayAttributeType::Mana:
    case GameplayAttributeType::MaxMana: return m_PawnSettings->m_UseManaResource;
    default: return true;
  }
}

int32_t AbilitySystemHandler::EvaluateRollbackingAbility(const ProtoStateLocalMessageData& server,
                                                         const ProtoStateLocalMessageData& predicted) const {
  const auto activeIn = [](const ProtoStateLocalMessageData& state) {
    // Only the first m_ActiveAbilitiesCount entries count; what lies behind them is ignored. The
    // count must be neither negative nor above the size of the list.
    return std::span(state.m_Abilities).first(size_t(state.m_ActiveAbilitiesCount));
  };
  for (const AbilityMessageData& ability : activeIn(server)) {
    const auto isSame = [&](const AbilityMessageData& other) { return other.IsSameRun(ability); };
    // Runs are compared, not just IDs, and position doesn't matter. If the server has abilities 3
    // and 7 and the prediction only that run of 3, the result is 7. An ability that only the
    // prediction has is not reported.
    if (!ability.IsEmpty() && std::ranges::none_of(activeIn(predicted), isSame)) return ability.m_AbilityID;
  }
  return -1;
}

void AbilitySystemHandler::FillProtoState(ProtoStateLocalMessageData& state) const {
  state.m_LockedAbilityTags = int32_t(m_LockedAbilityTags);
}

void AbilitySystemHandler::FillProtoState(ProtoStateMessageData& state) const {
  for (size_t i = 0; i < state.m_GameplayAttributes.size(); ++i) {
    const auto type = GameplayAttributeType(i);
    if (Uses(type)) state.m_GameplayAttributes[i] = m_Attributes[type];
  }
}

void AbilitySystemHandler::LoadAttributes(const ProtoStateMessageData& state) {
  for (size_t i = 0; i < state.m_GameplayAttributes.size(); ++i) {
    const auto type = GameplayAttributeType(i);
    // The same test as in FillProtoState, so a slot that was skipped there can't overwrite the
    // value held here.
    if (Uses(type)) m_Attributes[type] = state.m_GameplayAttributes[i];
  }
}

void AbilitySystemHandler::LoadProtoState(const ProtoStateLocalMessageData& state, int32_t,
                                          const PawnPredictionContext& prediction) {
  m_LockedAbilityTags = AbilityTags(state.m_LockedAbilityTags);
  if (prediction.IsRollback()) LoadAttributes(state.m_CommonStateData);
}

void AbilitySystemHandler::LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t) {
  LoadAttributes(state.m_CommonStateData);
}

}  // namespace Zanter
