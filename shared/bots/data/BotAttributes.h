#pragma once
#include "engine/content/Asset.h"
#include "shared/bots/data/AbilityAIMetadata.h"
#include "shared/match/data/BotDifficulty.h"

#include <map>

namespace Zanter {

/// Skills of bots, as values from 0 to 1.
enum class BotAttribute : int32_t { Accuracy, ComboChainProbability };

/// How well bots play a character at each level of difficulty.
class BotAttributes : public Asset {
public:
  using AbilityType = AbilityAIMetadata::AbilityType;
  template <class Key> using ByDifficulty = std::map<BotDifficulty, std::map<Key, float>>;

  ByDifficulty<BotAttribute> m_Attributes;
  ByDifficulty<AbilityType> m_AbilityThrottling;  // minimum seconds between two uses
  ByDifficulty<AbilityType> m_AbilitySelection;   // weights for the random choice between usable abilities

  /// Logs a warning and returns 0.5 if the value is missing.
  float GetBotAttribute(BotAttribute attribute, BotDifficulty difficulty) const;
  /// Returns 0 if the value is missing.
  float GetBotAbilityThrottling(AbilityType ability, BotDifficulty difficulty) const;
  /// Returns 1 if the value is missing.
  float GetBotAbilitySelectionWeight(AbilityType ability, BotDifficulty difficulty) const;

  static void Describe(Schema<BotAttributes>& schema);
};

}  // namespace Zanter
