#pragma once
#include "shared/abilities/data/BaseAbilityData.h"
#include "shared/abilities/effects/GameplayCondition.h"
#include "shared/abilities/system/AbilityStatus.h"

namespace Zanter {

/// Connects a control to an ability: starts it, or sends it an input or a stop. An entry does this in every tick in
/// which it matches. Therefore an entry that starts an ability must be blocked by a tag that the ability sets from its
/// first tick.
struct AbilityLaunchEntry {
  /// Reasons why an entry doesn't match.
  enum class FailFlags : int32_t {
    None = 0,
    BlockedByTag = 1,
    MissingRequiredTag = 2,
    MissingResource = 4,
    FailedCondition = 8,
    AgentThrottling = 16,  // for bots; not set at present
    CoolDown = 32,
    InvalidData = 64,
  };
  static const AbilityLaunchEntry InvalidEntry;

  GameplayCondition m_Condition;
  // These are combined with the tags of the ability.
  AbilityTags m_ActivationRequiredTags = AbilityTags::None, m_ActivationBlockedTags = AbilityTags::None;
  AbilityRequestType m_Type = AbilityRequestType::Invalid;
  Ref<BaseAbilityData> m_AbilityData;
  bool m_AIEnabled = false;

  /// Sets `reasons` to all reasons why the entry doesn't match. For `overridden` see
  /// GameplayCondition::IsConditionTrue.
  bool IsAMatch(const DecisionContext& context, ConditionType overridden, bool overrideValue, FailFlags& reasons) const;
  bool IsAMatch(const DecisionContext& context) const;

  static void Describe(Schema<AbilityLaunchEntry>& schema);
};
constexpr bool EnableBitOperators(AbilityLaunchEntry::FailFlags) { return true; }

/// Describes the ability that a bot looks for in a launch table.
struct AbilityLaunchEntryRequest {
  enum class InputArchetypes : int32_t { FullLeft, FullForward, FullRight, FullBack };

  AbilityAIMetadata::AbilityType m_AbilityType = AbilityAIMetadata::AbilityType::Unset;
  InputArchetypes m_DirectionalInput = InputArchetypes::FullLeft;
  float m_HoldTime = -1;  // seconds
  int32_t m_ChainIndex = -1;

  static void Describe(Schema<AbilityLaunchEntryRequest>& schema);
};

/// The controls of a character. No network message starts an ability: client and server evaluate this table for the
/// same command in the same tick.
class AbilityLaunchTable : public Asset {
public:
  std::vector<AbilityLaunchEntry> m_LaunchEntries;

  const AbilityLaunchEntry& GetEntry(int32_t index) const {
    return size_t(index) < m_LaunchEntries.size() ? m_LaunchEntries[size_t(index)] : AbilityLaunchEntry::InvalidEntry;
  }
  /// Appends the indexes of the entries that match.
  void FindEntries(const DecisionContext& context, std::vector<int32_t>& indexes) const;

  static void Describe(Schema<AbilityLaunchTable>& schema);
};

}  // namespace Zanter
