/*
 * Moves a pawn's attributes and locked ability tags between the handler and the state messages.
 * Filling and loading both ask Uses about each attribute, so a resource that the character lacks
 * is neither written nor read. OnInitialize has to run first, since Uses reads the settings it
 * stores.
 */
#include "client/abilities/AbilitySystemHandler.h"

#include "client/netcode/messages/ProtoStateLocalMessageData.h"
#include "client/netcode/messages/ProtoStateRemoteMessageData.h"
#include "client/pawn/PawnPredictionContext.h"
#include "client/pawn/PawnProto.h"
#include "client/pawn/PawnSettings.h"

namespace Zanter {

void AbilitySystemHandler::OnInitialize(PawnProto& owner) {
  m_PawnSettings = &owner.Settings();
  // Without definitions the attributes stay as they were constructed.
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

void AbilitySystemHandler::FillProtoState(ProtoStateLocalMessageData& state) const {
  state.m_LockedAbilityTags = int32_t(m_LockedAbilityTags);
}

void AbilitySystemHandler::FillProtoState(ProtoStateMessageData& state) const {
  for (size_t i = 0; i < state.m_GameplayAttributes.size(); ++i) {
    const auto type = GameplayAttributeType(i);
    // A skipped slot keeps whatever the message held before. With m_UseManaResource off, slots 4
    // and 5 (Mana and MaxMana) are left alone.
    if (Uses(type)) state.m_GameplayAttributes[i] = m_Attributes[type];
  }
}

void AbilitySystemHandler::LoadAttributes(const ProtoStateMessageData& state) {
  for (size_t i = 0; i < state.m_GameplayAttributes.size(); ++i) {
    const auto type = GameplayAttributeType(i);
    if (Uses(type)) m_Attributes[type] = state.m_GameplayAttributes[i];
  }
}

void AbilitySystemHandler::LoadProtoState(const ProtoStateLocalMessageData& state, int32_t,
                                          const PawnPredictionContext& prediction) {
  m_LockedAbilityTags = AbilityTags(state.m_LockedAbilityTags);
  // The tags above are taken from every local state, the attributes only in a rollback; otherwise
  // the pawn goes on with its own predicted values.
  if (prediction.IsRollback()) LoadAttributes(state.m_CommonStateData);
}

void AbilitySystemHandler::LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t) {
  LoadAttributes(state.m_CommonStateData);
}

}  // namespace Zanter
