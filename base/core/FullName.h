#pragma once
#include <string>
#include <typeinfo>

namespace Zanter {

/// The name of a class with the namespaces and classes around it: "Tessaryn::Utilities::IntVector2". The game's own
/// namespace is everywhere, and no part of any name.
std::string FullName(const std::type_info& type);

/// The class may be one that is only declared.
template <class T> std::string FullName() {
  std::string pointer = FullName(typeid(T*));
  pointer.pop_back();
  return pointer;
}

}  // namespace Zanter
