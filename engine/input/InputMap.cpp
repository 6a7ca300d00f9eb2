#include "engine/input/InputMap.h"

#include "engine/type/Types.h"

#include <algorithm>

namespace Engine {

void InputCategory::Describe(Schema<InputCategory>& s) {
  s.Fields<&InputCategory::m_id, &InputCategory::m_name, &InputCategory::m_assignable>();
}

void InputAction::Describe(Schema<InputAction>& s) {
  using T = InputAction;
  s.Fields<&T::m_id, &T::m_category, &T::m_type, &T::m_name, &T::m_positiveName, &T::m_negativeName,
           &T::m_assignable>();
}

void InputBinding::Describe(Schema<InputBinding>& s) {
  using T = InputBinding;
  s.Fields<&T::m_id, &T::m_action, &T::m_element, &T::m_range, &T::m_negative, &T::m_scale>();
}

void InputRuleSet::Describe(Schema<InputRuleSet>& s) {
  s.Fields<&InputRuleSet::m_id, &InputRuleSet::m_name, &InputRuleSet::m_categories>();
}

void InputMap::Describe(Schema<InputMap>& s) {
  s.Fields<&InputMap::m_categories, &InputMap::m_actions, &InputMap::m_bindings, &InputMap::m_ruleSets>();
}

void AddInputTypes(Types& types) { types.Module("Input").Add<InputMap>(); }

const InputAction* InputMap::FindAction(int id) const {
  const auto found =
      std::find_if(m_actions.begin(), m_actions.end(), [id](const InputAction& a) { return a.m_id == id; });
  return found == m_actions.end() ? nullptr : &*found;
}

}  // namespace Engine
