#pragma once
#include <string>
#include <string_view>
#include <typeinfo>

namespace Engine {

namespace Detail {
template <class T> constexpr const char* PrettyType() { return __PRETTY_FUNCTION__; }
template <auto... M> constexpr const char* PrettyMembers() { return __PRETTY_FUNCTION__; }
std::string TypeNameIn(std::string_view prettyFunction);
}  // namespace Detail

/// The name of a type in files, bindings and logs, without enclosing namespaces and classes. T may be an incomplete
/// type.
template <class T> const std::string& TypeName() {
  static const std::string name = Detail::TypeNameIn(Detail::PrettyType<T>());
  return name;
}

/// The name of an object's dynamic type: `ClassName(*screen)` is "MainMenu".
std::string ClassName(const std::type_info& type);
template <class T> std::string ClassName(const T& object) { return ClassName(typeid(object)); }

}  // namespace Engine
