#pragma once
#include <string>
#include <typeinfo>

namespace Zanter {

/// Returns the qualified name of a class, such as "Tessaryn::Utilities::IntVector2". The namespace `Zanter`, which
/// nearly all of the game's classes are in, is left out.
std::string FullName(const std::type_info& type);

/// Returns the qualified name of T, which may be an incomplete type.
template <class T> std::string FullName() {
  std::string pointer = FullName(typeid(T*));
  pointer.pop_back();
  return pointer;
}

}  // namespace Zanter
