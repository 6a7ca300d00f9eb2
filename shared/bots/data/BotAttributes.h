#pragma once
#include "engine/content/Asset.h"
#include "shared/bots/data/AbilityAIMetadata.h"
#include "shared/match/data/BotDifficulty.h"

#include <map>

namespace Zanter {

/// From 0 to 1.
enum class BotAttribute : int32_t { Accuracy, ComboChainProbability };

/// How well bots play a character, at each difficulty.
class BotAttributes : public Asset {
public:
  using AbilityType = AbilityAIMetadata::AbilityType;
  template <class Key> using ByDifficulty = std::map<BotDifficulty, std::map<Key, float>>;

  ByDifficulty<BotAttribute> m_Attributes;
  ByDifficulty<AbilityType> m_AbilityThrottling;  // seconds between two uses
  ByDifficulty<AbilityType> m_AbilitySelection;   // weights among those that can be used

  /// 0.5, and a warning, when there is no such value.
  float GetBotAttribute(BotAttribute attribute, BotDifficulty difficulty) const;
  /// 0 when there is no such value.
  float GetBotAbilityThrottling(AbilityType ability, BotDifficulty difficulty) const;
  /// 1 when there is no such value.
  float GetBotAbilitySelectionWeight(AbilityType ability, BotDifficulty difficulty) const;

  static void Describe(Schema<BotAttributes>& schema);
};

}  // namespace Zanter
