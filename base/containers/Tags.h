#pragma once
#include <any>
#include <typeindex>
#include <unordered_map>

namespace Zanter {

/// A collection that holds at most one value of each type.
class Tags {
public:
  /// Returns the value of type T, and creates a default one if there is none yet.
  template <class T> T& Get() {
    std::any& value = m_Data[typeid(T)];
    return value.has_value() ? std::any_cast<T&>(value) : value.emplace<T>();
  }
  template <class T> void Set(T data) { m_Data[typeid(T)] = std::move(data); }
  template <class T> bool Exist() const { return m_Data.contains(typeid(T)); }
  template <class T> void Clear() { m_Data.erase(typeid(T)); }
  void Clear() { m_Data.clear(); }

private:
  std::unordered_map<std::type_index, std::any> m_Data;
};

}  // namespace Zanter
