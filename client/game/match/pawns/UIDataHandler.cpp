#include "client/game/match/pawns/UIDataHandler.h"

#include "base/events/GameplayEvents.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnSettings.h"

namespace Zanter {

namespace {

using AttributeChanged = void (*)(uint32_t networkId, float from, float to, float max);

/// Reports an attribute if it has changed. In the state, each of these attributes is followed by its maximum.
void NotifyChange(const PawnProto& pawn, const ProtoStateMessageData& state, GameplayAttributeType type, float& last,
                  AttributeChanged fire) {
  const float value = state.m_GameplayAttributes[size_t(type)].Value();
  if (value == last) return;
  const float from = Max(std::exchange(last, value), 0);
  fire(pawn.NetworkID(), from, value, state.m_GameplayAttributes[size_t(type) + 1].Value());
}

}  // namespace

void UIDataHandler::LoadProtoState(const ProtoStateMessageData& state, int32_t) {
  NotifyChange(*m_PawnProto, state, GameplayAttributeType::Health, m_HealthValue,
               EventsContainer::Gameplay::FireHealthChanged);
}

void UIDataHandler::LoadProtoState(const ProtoStateLocalMessageData& state, int32_t, const PawnPredictionContext&) {
  using Gameplay = EventsContainer::Gameplay;
  const PawnProto& pawn = *m_PawnProto;
  if (pawn.Settings().m_UseStaminaResource)
    NotifyChange(pawn, state.m_CommonStateData, GameplayAttributeType::Stamina, m_StaminaValue,
                 Gameplay::FireStaminaChanged);
  if (pawn.Settings().m_UseManaResource)
    NotifyChange(pawn, state.m_CommonStateData, GameplayAttributeType::Mana, m_ManaValue, Gameplay::FireManaChanged);
}

}  // namespace Zanter
