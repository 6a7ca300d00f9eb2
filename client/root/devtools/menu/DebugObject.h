#pragma once
#include "engine/log/Log.h"
#include "engine/text/Format.h"
#include "engine/type/Schema.h"

#include <algorithm>

namespace Tessaryn::Utilities::Debugging {

class IDebugObject {
public:
  virtual ~IDebugObject() = default;
};

/// A list of components of one class, and the fields of them that a developer watches. Fields have the same names as in
/// content files.
template <class T> class DebugObject : public IDebugObject {
public:
  using Components = std::vector<Engine::Ref<T>>;

  DebugObject() = default;
  explicit DebugObject(size_t capacity) { _debuggedComponents.reserve(capacity); }
  explicit DebugObject(Components components) : _debuggedComponents(std::move(components)) {}

  void AddDebuggedComponent(const Engine::Ref<T>& component) { _debuggedComponents.push_back(component); }
  /// Returns false if the component isn't in the list.
  bool RemoveDebuggedComponent(const Engine::Ref<T>& component) {
    const auto found = std::ranges::find(_debuggedComponents, component);
    if (found == _debuggedComponents.end()) return false;
    _debuggedComponents.erase(found);
    return true;
  }
  void ClearComponentList() { _debuggedComponents.clear(); }
  const Components& DebuggedComponents() const { return _debuggedComponents; }

  void AddWatch(std::string_view name) {
    const bool isWatched = FindWatch(name) >= 0;
    const Engine::Field* field = Engine::DescriptionOf<T>().FindField(name);
    if (field && !isWatched) return _fields.push_back(field);
    Fail("Trying to add a watch on the field with name {0} inside the component of type {1} but the field {2}", name,
         isWatched ? "is already being watched" : "doesn't exists");
  }
  void RemoveWatch(std::string_view name) {
    const int index = FindWatch(name);
    if (index < 0) return Fail("Couldn't find the field with name {0} inside component of type {1}", name);
    _fields.erase(_fields.begin() + index);
  }
  /// Returns the index of the watch, or -1 if not found.
  int FindWatch(std::string_view name) const {
    const auto found = std::ranges::find(_fields, name, &Engine::Field::m_name);
    return found == _fields.end() ? -1 : int(found - _fields.begin());
  }
  const std::vector<const Engine::Field*>& Watches() const { return _fields; }

private:
  static void Fail(std::string_view format, std::string_view name, std::string_view why = {}) {
    const std::string text = Engine::Format(format, name, Engine::DescriptionOf<T>().Name(), why);
    Engine::Log(Engine::LogKind::Error, "[Debug Controller] " + text);
  }

  std::vector<const Engine::Field*> _fields;
  Components _debuggedComponents;
};

struct DebugController {
  template <class T> static DebugObject<T> CreateDebugObject() { return {}; }
};

}  // namespace Tessaryn::Utilities::Debugging
