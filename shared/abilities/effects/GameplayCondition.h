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
  /// Empty and Full compare `m_Value` with the attribute's bound, whatever the attribute holds. For "nothing left" use
  /// LesserOrEqualThan 0.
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
  bool m_IsPercent = false;  // of the way from the lower to the upper bound

  /// Either may be none.
  bool IsConditionTrue(const GameplayAttributes* own, const GameplayAttributes* target) const;
  std::string GetDescription() const;
  bool InitializeAndValidateCondition() const;
  static void Describe(Schema<AttributeCondition>& schema);

private:
  bool Holds(const GameplayAttribute& attribute) const;
};

struct TagCondition {
  bool m_Not = false;
  AbilityTags m_Tags = AbilityTags::None;  // all of them

  bool IsConditionTrue(AbilityTags tags) const { return HasAll(tags, m_Tags) != m_Not; }
  std::string GetDescription() const;
  bool InitializeAndValidateCondition() const;
  static void Describe(Schema<TagCondition>& schema);
};

enum class ConditionType : int32_t { None = 0, Input = 1, Attribute = 2, Tag = 4, Composite = 8 };
constexpr bool IsFlags(ConditionType) { return true; }
enum class ConditionOperatorType : int32_t { And, Or };

/// The test of a launch entry: of a button, an attribute or tags. It tests one of them; any other type is false.
struct GameplayCondition {
  static constexpr ConditionType NoConditionOverrideFlag = ConditionType::None;

  ConditionType m_ConditionType = ConditionType::None;
  ConditionOperatorType m_operatorType = ConditionOperatorType::And;
  InputCondition m_InputCondition;
  AttributeCondition m_AttributeCondition;
  TagCondition m_TagCondition;

  /// A condition of an overridden type has the given value: so a bot asks what would start if it pressed the button.
  bool IsConditionTrue(const DecisionContext& context, ConditionType overridden = NoConditionOverrideFlag,
                       bool overrideValue = false) const;
  std::string GetDescription() const;
  /// Logs what is missing, and returns whether it is complete.
  bool InitializeAndValidateCondition() const;
  void Log(const DecisionContext& context) const;
  static void Describe(Schema<GameplayCondition>& schema);
};

}  // namespace Zanter
