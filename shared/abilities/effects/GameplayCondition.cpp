#include "shared/abilities/effects/GameplayCondition.h"

#include "base/logging/Logs.h"
#include "engine/log/Log.h"
#include "engine/type/Schema.h"
#include "shared/abilities/combat/DecisionContext.h"
#include "shared/abilities/data/GameplayAttributeDefinitions.h"
#include "shared/netcode/ticks/ControlInputClass.h"

namespace Zanter {
namespace {

std::string_view Negation(bool isNegated) { return isNegated ? "Not " : ""; }

bool Require(bool holds, std::string_view error) {
  if (!holds) Logs::LogError(Logs::Cat::GAMEPLAY, error);
  return holds;
}

}  // namespace

// Input

bool InputCondition::IsConditionTrue(const ControlInputClass& command) const {
  return command.IsButtonPressed(m_ButtonToTest) != m_Not;
}

std::string InputCondition::GetDescription() const {
  return Format("{0}Input[{1}:{2}]", Negation(m_Not), m_InputConditionType, m_ButtonToTest);
}

void InputCondition::Describe(Schema<InputCondition>& schema) {
  using T = InputCondition;
  schema.Fields<&T::m_InputConditionType, &T::m_ButtonToTest, &T::m_Not>();
}

// Attributes

bool AttributeCondition::IsConditionTrue(const GameplayAttributes* self, const GameplayAttributes* target) const {
  const GameplayAttributes* attributes = m_ActorType == ActorTypeToCheck::Target ? target : self;
  const GameplayAttribute* attribute = attributes ? attributes->Find(m_AttributeType) : nullptr;
  return (attribute && Holds(*attribute)) != m_Not;
}

bool AttributeCondition::Holds(const GameplayAttribute& attribute) const {
  float value = attribute.Value(), minimum = attribute.m_MinValue, maximum = attribute.m_MaxValue;
  if (m_IsPercent) {
    if (NearlyEqual(maximum, minimum)) return false;
    value = (value - minimum) * 100 / (maximum - minimum);
    minimum = 0;
    maximum = 100;
  }
  switch (m_ConditionToCheck) {
    case ConditionToCheck::None: break;
    case ConditionToCheck::Empty: return m_Value <= minimum;
    case ConditionToCheck::Equal: return NearlyEqual(value, m_Value);
    case ConditionToCheck::GreaterThan: return value > m_Value;
    case ConditionToCheck::LesserThan: return value < m_Value;
    case ConditionToCheck::GreaterOrEqualThan: return value >= m_Value;
    case ConditionToCheck::LesserOrEqualThan: return value <= m_Value;
    case ConditionToCheck::Full: return m_Value >= maximum;
  }
  return false;
}

std::string AttributeCondition::GetDescription() const {
  return Format("{0}{1} is {2} {3}", m_ActorType == ActorTypeToCheck::Target ? "Target " : "My ", m_AttributeType,
                m_ConditionToCheck, m_Value);
}

bool AttributeCondition::InitializeAndValidateCondition() const {
  const bool hasCheck = Require(m_ConditionToCheck != ConditionToCheck::None,
                                "AttributeCondition - ConditionToCheck - Condition to check cannot be None");
  const bool hasAttribute = Require(m_AttributeType != RuntimeGameplayAttributeType::None,
                                    "AttributeCondition - AttributeType - Attribute type cannot be None");
  return hasCheck && hasAttribute;
}

void AttributeCondition::Describe(Schema<AttributeCondition>& schema) {
  using T = AttributeCondition;
  schema
      .Fields<&T::m_Not, &T::m_ActorType, &T::m_AttributeType, &T::m_ConditionToCheck, &T::m_Value, &T::m_IsPercent>();
}

// Tags

std::string TagCondition::GetDescription() const {
  std::string names;
  for (int bit = 0; bit < 32; ++bit) {
    const auto tag = AbilityTags(1u << bit);
    if (HasAny(m_Tags, tag)) names += Format("{0}{1}", names.empty() ? "" : ", ", NameOf(tag));
  }
  return Format("{0}Tags[{1}]", Negation(m_Not), names.empty() ? "None" : names);
}

bool TagCondition::InitializeAndValidateCondition() const {
  return Require(m_Tags != AbilityTags::None, "TagCondition - m_Tags - You must check at least one tag");
}

void TagCondition::Describe(Schema<TagCondition>& schema) {
  schema.Fields<&TagCondition::m_Not, &TagCondition::m_Tags>();
}

// Conditions of any type

bool GameplayCondition::IsConditionTrue(const DecisionContext& context, ConditionType overridden,
                                        bool overrideValue) const {
  if (HasAny(m_ConditionType, overridden)) return overrideValue;
  switch (m_ConditionType) {
    case ConditionType::Input: return context.m_Inputs && m_InputCondition.IsConditionTrue(*context.m_Inputs);
    case ConditionType::Attribute:
      return m_AttributeCondition.IsConditionTrue(context.m_Attributes, context.m_TargetAttributes);
    case ConditionType::Tag: return m_TagCondition.IsConditionTrue(context.m_Tags);
    default: return false;
  }
}

std::string GameplayCondition::GetDescription() const {
  switch (m_ConditionType) {
    case ConditionType::Input: return m_InputCondition.GetDescription();
    case ConditionType::Attribute: return m_AttributeCondition.GetDescription();
    case ConditionType::Tag: return m_TagCondition.GetDescription();
    default: return "";
  }
}

bool GameplayCondition::InitializeAndValidateCondition() const {
  if (m_ConditionType == ConditionType::Attribute) return m_AttributeCondition.InitializeAndValidateCondition();
  if (m_ConditionType == ConditionType::Tag) return m_TagCondition.InitializeAndValidateCondition();
  return m_ConditionType == ConditionType::Input;
}

void GameplayCondition::Log(const DecisionContext& context) const {
  Engine::Log(LogKind::Message,
              Format("Condition {0} = {1}", GetDescription(), IsConditionTrue(context) ? "True" : "False"));
}

void GameplayCondition::Describe(Schema<GameplayCondition>& schema) {
  using T = GameplayCondition;
  schema.Fields<&T::m_ConditionType, &T::m_operatorType, &T::m_InputCondition, &T::m_AttributeCondition,
                &T::m_TagCondition>();
}

}  // namespace Zanter
