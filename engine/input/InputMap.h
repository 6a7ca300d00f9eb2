#pragma once
#include "engine/content/Asset.h"
#include "engine/device/Element.h"

#include <vector>

namespace Engine {

/// A whole axis or one side of it.
enum class AxisRange : uint8_t { Full = 0, Positive = 1, Negative = 2 };

/// Actions of a category are switched on and off together.
struct InputCategory {
  int m_id = 0;
  std::string m_name;
  bool m_assignable = true;  // players may see its actions and change their bindings

  static void Describe(Schema<InputCategory>&);
};

/// Something that the player can do, whatever the device. An axis has two sides; a button has one, and a value as well.
struct InputAction {
  enum class Type : uint8_t { Axis, Button };
  int m_id = 0;
  int m_category = 0;
  Type m_type = Type::Button;
  std::string m_name;
  std::string m_positiveName, m_negativeName;  // for the sides of an axis; may be empty
  bool m_assignable = true;

  static void Describe(Schema<InputAction>&);
};

/// Lets an element of a device work an action. What several bindings say adds up.
struct InputBinding {
  int m_id = 0;  // from 1; the player's own count down from -1
  int m_action = 0;
  Element m_element = Element::None;
  AxisRange m_range = AxisRange::Full;  // the part of the element's way that counts
  bool m_negative = false;              // works the action's negative side, or turns an axis around
  float m_scale = 1;                    // for movements, which come in pixels

  friend bool operator==(const InputBinding&, const InputBinding&) = default;
  static void Describe(Schema<InputBinding>&);
};

/// The categories that are on together; all others are off.
struct InputRuleSet {
  int m_id = 0;
  std::string m_name;
  std::vector<int> m_categories;

  static void Describe(Schema<InputRuleSet>&);
};

/// All that the player can do, and with what. For example:
///
///     { "type": "InputMap",
///       "categories": [{ "id": 0, "name": "Match" }],
///       "actions": [{ "id": 0, "type": "Axis", "name": "Move" }, { "id": 106, "name": "Attack" }],
///       "bindings": [{ "id": 1, "action": 0, "element": "W" }, { "id": 2, "action": 0, "element": "S", "negative":
///       true },
///                    { "id": 3, "action": 106, "element": "PadRightTrigger" }] }
class InputMap : public Asset {
public:
  static constexpr std::string_view File = "Input/InputMap";

  std::vector<InputCategory> m_categories;
  std::vector<InputAction> m_actions;
  std::vector<InputBinding> m_bindings;
  std::vector<InputRuleSet> m_ruleSets;  // the first one holds at the start; without any, everything is on

  /// None when there isn't any with that id.
  const InputAction* FindAction(int id) const;

  static void Describe(Schema<InputMap>&);
};

class Types;
void AddInputTypes(Types& types);

}  // namespace Engine
