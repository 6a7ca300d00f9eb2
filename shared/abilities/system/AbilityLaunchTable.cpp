#include "shared/abilities/system/AbilityLaunchTable.h"

#include "engine/type/Schema.h"
#include "shared/abilities/combat/DecisionContext.h"
#include "shared/abilities/system/AbilitySystemHandler.h"
#include "shared/abilities/system/AbilityUtils.h"

namespace Zanter {

const AbilityLaunchEntry AbilityLaunchEntry::InvalidEntry;

bool AbilityLaunchEntry::IsAMatch(const DecisionContext& context, ConditionType overridden, bool overrideValue,
                                  FailFlags& reasons) const {
  const BaseAbilityData* data = m_AbilityData.Get();
  reasons = data ? FailFlags::None : FailFlags::InvalidData;
  if (!data) return false;
  const auto failIf = [&](bool isSo, FailFlags reason) { reasons |= isSo ? reason : FailFlags::None; };

  failIf(HasAny(context.m_Tags, data->m_ActivationBlockedTags | m_ActivationBlockedTags), FailFlags::BlockedByTag);
  failIf(!HasAll(context.m_Tags, data->m_ActivationRequiredTags | m_ActivationRequiredTags),
         FailFlags::MissingRequiredTag);
  if (m_Type == AbilityRequestType::Start) {
    failIf(!AbilityUtils::CheckCost(*data, *context.m_Attributes, *context.m_PawnSettings), FailFlags::MissingResource);
    float remaining = 0;
    failIf(context.m_AbilitySystem && context.m_AbilitySystem->IsAbilityOnCooldown(data, remaining),
           FailFlags::CoolDown);
  }
  failIf(!m_Condition.IsConditionTrue(context, overridden, overrideValue), FailFlags::FailedCondition);
  return reasons == FailFlags::None;
}

/// Tests the condition first, because most entries fail on their button, and this test is the fastest.
bool AbilityLaunchEntry::IsAMatch(const DecisionContext& context) const {
  FailFlags reasons;
  return m_Condition.IsConditionTrue(context) && IsAMatch(context, m_Condition.m_ConditionType, true, reasons);
}

void AbilityLaunchEntry::Describe(Schema<AbilityLaunchEntry>& schema) {
  using T = AbilityLaunchEntry;
  schema.Fields<&T::m_Condition, &T::m_ActivationRequiredTags, &T::m_ActivationBlockedTags, &T::m_Type,
                &T::m_AbilityData, &T::m_AIEnabled>();
}

void AbilityLaunchEntryRequest::Describe(Schema<AbilityLaunchEntryRequest>& schema) {
  using T = AbilityLaunchEntryRequest;
  schema.Fields<&T::m_AbilityType, &T::m_DirectionalInput, &T::m_HoldTime, &T::m_ChainIndex>();
}

void AbilityLaunchTable::FindEntries(const DecisionContext& context, std::vector<int32_t>& indexes) const {
  for (size_t i = 0; i < m_LaunchEntries.size(); ++i) {
    if (m_LaunchEntries[i].IsAMatch(context)) indexes.push_back(int32_t(i));
  }
}

void AbilityLaunchTable::Describe(Schema<AbilityLaunchTable>& schema) {
  schema.Fields<&AbilityLaunchTable::m_LaunchEntries>();
}

}  // namespace Zanter
