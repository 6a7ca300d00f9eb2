#pragma once
#include "engine/object/Object.h"

#include <string>
#include <string_view>
#include <typeinfo>

namespace Engine {
class TypeInfo;
}

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// The result type of an action, which returns no value. `void` is treated the same.
struct LMVoid {};

/// Maps a C++ type to the type that bindings see: all texts are one type, and a reference has the type of its object.
template <class T> struct BoundType { using Type = T; };
template <> struct BoundType<void> { using Type = LMVoid; };
template <> struct BoundType<std::string_view> { using Type = std::string; };
template <class T> struct BoundType<Ref<T>> { using Type = T; };
template <class T> struct BoundType<T*> { using Type = T; };

/// A type as a value, as cheap to copy and compare as a pointer. It is empty by default.
class SuperType {
public:
  SuperType() = default;
  SuperType(const std::type_info& newType) : SuperType(GetCachedSuperType(newType)) {}
  template <class T> static SuperType Create() {
    static const SuperType type = typeid(typename BoundType<T>::Type);
    return type;
  }
  static SuperType GetCachedSuperType(const std::type_info& value);
  /// Finds a type by its full name. Logs an error and returns an empty type if the configured modules don't have it.
  static SuperType FindType(std::string_view typeName);

  const std::type_info* type() const { return m_record ? m_record->m_type : nullptr; }
  /// The full name, such as "Velk.Corvale.Loomark.IHelperFunctions". The namespace `Zanter` is left out.
  std::string_view typeString() const { return m_record ? std::string_view(m_record->m_name) : std::string_view(); }
  std::string_view ShortName() const { return typeString().substr(typeString().rfind('.') + 1); }
  std::string ToString() const { return std::string(typeString()); }
  /// Returns the description of the type, or null unless it is a registered class.
  const TypeInfo* Descriptor() const;

  explicit operator bool() const { return m_record; }
  bool operator==(const SuperType&) const = default;
  /// Compares two types. Unlike `==`, returns false if both are empty.
  bool Equals(SuperType other) const { return other && *this == other; }
  struct Hash {
    size_t operator()(SuperType type) const { return std::hash<const void*>()(type.m_record) + 34944597; }
  };

private:
  struct Record {
    const std::type_info* m_type;
    std::string m_name;
  };
  const Record* m_record = nullptr;
};

}  // namespace Velk::Corvale::Loomark
