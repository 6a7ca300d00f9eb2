#pragma once
#include "engine/content/Asset.h"
#include "engine/device/Element.h"

#include <vector>

namespace Engine {

/// The whole range of an axis, or one side of it.
enum class AxisRange : uint8_t { Full = 0, Positive = 1, Negative = 2 };

/// A group of actions that are enabled and disabled together.
struct InputCategory {
  int m_id = 0;
  std::string m_name;
  bool m_assignable = true;  // whether players can see its actions and change their bindings

  static void Describe(Schema<InputCategory>&);
};

/// Something that the player can do, independent of the device. An axis has two sides. A button has one side, and also
/// a value.
struct InputAction {
  enum class Type : uint8_t { Axis, Button };
  int m_id = 0;
  int m_category = 0;
  Type m_type = Type::Button;
  std::string m_name;
  std::string m_positiveName, m_negativeName;  // names of the two sides of an axis; can be empty
  bool m_assignable = true;

  static void Describe(Schema<InputAction>&);
};

/// Lets an element of a device control an action. If an action has several bindings, their values are added.
struct InputBinding {
  int m_id = 0;  // 1 and higher in the map; bindings added by the player count down from -1
  int m_action = 0;
  Element m_element = Element::None;
  AxisRange m_range = AxisRange::Full;  // the part of the element's range that is used
  bool m_negative = false;              // controls the negative side of the action, or inverts an axis
  float m_scale = 1;                    // factor of the value, for movements in pixels

  friend bool operator==(const InputBinding&, const InputBinding&) = default;
  static void Describe(Schema<InputBinding>&);
};

/// The categories that are enabled together. All others are disabled.
struct InputRuleSet {
  int m_id = 0;
  std::string m_name;
  std::vector<int> m_categories;

  static void Describe(Schema<InputRuleSet>&);
};

/// All actions of the player and their default bindings. For example:
///
///     { "type": "InputMap",
///       "categories": [{ "id": 0, "name": "Match" }],
///       "actions": [{ "id": 0, "type": "Axis", "name": "Move" }, { "id": 106, "name": "Attack" }],
///       "bindings": [{ "id": 1, "action": 0, "element": "W" },
///                    { "id": 2, "action": 0, "element": "S", "negative": true },
///                    { "id": 3, "action": 106, "element": "PadRightTrigger" }] }
class InputMap : public Asset {
public:
  static constexpr std::string_view File = "Input/InputMap";

  std::vector<InputCategory> m_categories;
  std::vector<InputAction> m_actions;
  std::vector<InputBinding> m_bindings;
  /// The first one is active at the start; if there is none, all categories are enabled.
  std::vector<InputRuleSet> m_ruleSets;

  /// Returns null if not found.
  const InputAction* FindAction(int id) const;

  static void Describe(Schema<InputMap>&);
};

class Types;
void AddInputTypes(Types& types);

}  // namespace Engine
