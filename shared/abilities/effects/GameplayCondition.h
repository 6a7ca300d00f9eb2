#pragma once
#include "shared/abilities/data/AbilityTags.h"
#include "shared/abilities/data/GameplayAttribute.h"
#include "shared/netcode/ticks/ButtonType.h"

#include <string>

namespace Zanter {

struct ControlInputClass;
struct DecisionContext;
struct GameplayAttributes;

struct InputCondition {
  enum class InputConditionType : int32_t { IsButtonPressed };

  InputConditionType m_InputConditionType = InputConditionType::IsButtonPressed;
  ButtonType m_ButtonToTest = ButtonType::Attack;
  bool m_Not = false;

  bool IsConditionTrue(const ControlInputClass& command) const;
  std::string GetDescription() const;
  static void Describe(Schema<InputCondition>& schema);
};

struct AttributeCondition {
  enum class ActorTypeToCheck : int32_t { Self, Target };
  /// Empty and Full compare `m_Value` with the attribute's lower or upper bound and ignore the attribute's current
  /// value. To test whether nothing is left, use LesserOrEqualThan with 0.
  enum class ConditionToCheck : int32_t {
    None,
    Empty,
    Equal,
    GreaterThan,
    LesserThan,
    GreaterOrEqualThan,
    LesserOrEqualThan,
    Full,
  };

  bool m_Not = false;
  ActorTypeToCheck m_ActorType = ActorTypeToCheck::Self;
  RuntimeGameplayAttributeType m_AttributeType = RuntimeGameplayAttributeType::None;
  ConditionToCheck m_ConditionToCheck = ConditionToCheck::None;
  float m_Value = 0;
  bool m_IsPercent = false;  // the value is a percentage of the range between the bounds

  /// Either pointer may be null.
  bool IsConditionTrue(const GameplayAttributes* self, const GameplayAttributes* target) const;
  std::string GetDescription() const;
  bool InitializeAndValidateCondition() const;
  static void Describe(Schema<AttributeCondition>& schema);

private:
  bool Holds(const GameplayAttribute& attribute) const;
};

struct TagCondition {
  bool m_Not = false;
  AbilityTags m_Tags = AbilityTags::None;  // the pawn must have all of them

  bool IsConditionTrue(AbilityTags tags) const { return HasAll(tags, m_Tags) != m_Not; }
  std::string GetDescription() const;
  bool InitializeAndValidateCondition() const;
  static void Describe(Schema<TagCondition>& schema);
};

enum class ConditionType : int32_t { None = 0, Input = 1, Attribute = 2, Tag = 4, Composite = 8 };
constexpr bool EnableBitOperators(ConditionType) { return true; }
enum class ConditionOperatorType : int32_t { And, Or };

/// The condition of an entry in the launch table. It tests a button, an attribute or tags, but only one of them. A
/// condition of any other type is false.
struct GameplayCondition {
  static constexpr ConditionType NoConditionOverrideFlag = ConditionType::None;

  ConditionType m_ConditionType = ConditionType::None;
  ConditionOperatorType m_operatorType = ConditionOperatorType::And;
  InputCondition m_InputCondition;
  AttributeCondition m_AttributeCondition;
  TagCondition m_TagCondition;

  /// Conditions of the type `overridden` return `overrideValue` without being tested. Bots use this to find out which
  /// ability would start if they pressed the button.
  bool IsConditionTrue(const DecisionContext& context, ConditionType overridden = NoConditionOverrideFlag,
                       bool overrideValue = false) const;
  std::string GetDescription() const;
  /// Returns whether the condition is complete, and logs what is missing.
  bool InitializeAndValidateCondition() const;
  void Log(const DecisionContext& context) const;
  static void Describe(Schema<GameplayCondition>& schema);
};

}  // namespace Zanter
