#pragma once
#include "engine/behaviour/BehaviorTree.h"
#include "engine/type/Schema.h"

namespace Engine {

/// A field of a task that can be shared with other tasks. If it has a name, it refers to the runner's variable of this
/// name, with this value as the initial one. Without a name, it belongs to the task alone. In files: `{ "Name":
/// "target" }`, `{ "Value": 4 }`.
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
