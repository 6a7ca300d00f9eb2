#include "shared/bots/data/BotAttributes.h"

#include "base/logging/Logs.h"
#include "engine/type/Schema.h"

namespace Zanter {
namespace {

template <class Key>
std::optional<float> FindValue(const BotAttributes::ByDifficulty<Key>& table, BotDifficulty difficulty, Key key) {
  const auto row = table.find(difficulty);
  if (row == table.end()) return std::nullopt;
  const auto value = row->second.find(key);
  return value == row->second.end() ? std::nullopt : std::optional(value->second);
}

}  // namespace

float BotAttributes::GetBotAttribute(BotAttribute attribute, BotDifficulty difficulty) const {
  if (const std::optional<float> value = FindValue(m_Attributes, difficulty, attribute)) return *value;
  if (m_Attributes.contains(difficulty)) {
    Logs::LogWarning(Logs::Cat::AI, "Couldn't find attribute {0} for difficulty {1} for pawn {2}", attribute,
                     difficulty, Name());
  } else {
    Logs::LogWarning(Logs::Cat::AI, "Couldn't find attributes for difficulty {0} for pawn {1}", difficulty, Name());
  }
  return 0.5f;
}

float BotAttributes::GetBotAbilityThrottling(AbilityType ability, BotDifficulty difficulty) const {
  return FindValue(m_AbilityThrottling, difficulty, ability).value_or(0);
}

float BotAttributes::GetBotAbilitySelectionWeight(AbilityType ability, BotDifficulty difficulty) const {
  return FindValue(m_AbilitySelection, difficulty, ability).value_or(1);
}

void BotAttributes::Describe(Schema<BotAttributes>& schema) {
  using T = BotAttributes;
  schema.Fields<&T::m_Attributes, &T::m_AbilityThrottling, &T::m_AbilitySelection>();
}

void AbilityAIMetadata::Describe(Schema<AbilityAIMetadata>& schema) {
  using T = AbilityAIMetadata;
  schema.Fields<&T::m_Ability, &T::m_Activation, &T::m_IsChainable, &T::m_ChainOrder, &T::m_ChainTag,
                &T::m_IsMoveSensitive, &T::m_UseGroundAiming>();
}

}  // namespace Zanter
