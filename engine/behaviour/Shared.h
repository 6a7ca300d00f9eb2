#pragma once
#include "engine/behaviour/BehaviorTree.h"
#include "engine/type/Schema.h"

namespace Engine {

/// A field of a task. With a name it is the variable of that name in the task's tree, which begins with this value;
/// without one it is the task's own. In files: `{ "Name": "target" }`, `{ "Value": 4 }`.
template <class T> struct Shared {
  Shared() = default;
  Shared(T value) : m_Value(std::move(value)) {}

  T& In(const Task& task) {
    return m_Name.empty() || !task.Owner() ? m_Value : task.Owner()->Variable(m_Name, m_Value);
  }

  bool operator==(const Shared&) const = default;

  std::string m_Name;
  T m_Value{};

  static void Describe(Schema<Shared>& schema) { schema.template Fields<&Shared::m_Name, &Shared::m_Value>(); }
};

}  // namespace Engine
