#pragma once
#include "engine/type/Types.h"

namespace Tessaryn::Utilities {

struct ConfigExtensions {
  /// Returns the attribute of this type, or null if the field has none.
  template <class T> static const T* GetCustomAttribute(const Engine::Field& info) {
    return info.m_attributes.Find<T>();
  }
};

/// An attribute for classes that can be converted to and from plain text.
struct TypeConverterAttribute {
  void (*m_fromText)(std::string_view text, void* object);  // throws if the text is invalid
  std::string (*m_toText)(const void* object);

  template <class T, class Converter> static TypeConverterAttribute Of() {
    return {[](std::string_view text, void* object) { *static_cast<T*>(object) = Converter::ConvertFrom(text); },
            [](const void* object) { return Converter::ConvertTo(*static_cast<const T*>(object)); }};
  }
};

/// Queries about classes.
class Helpers {
  template <template <class...> class Generic, class... Arguments>
  static void TakeInstanceOf(const Generic<Arguments...>*);

public:
  /// Returns all registered classes that derive from this one.
  static std::vector<const Engine::TypeInfo*> GetAllDerivedTypes(const std::type_info& aType) {
    return Engine::g_types.DerivedFrom(aType);
  }

  /// Returns whether the class or one of its bases is an instance of the template.
  template <class Given, template <class...> class Generic> static constexpr bool IsAssignableToGenericType() {
    return requires(const Given* given) { TakeInstanceOf<Generic>(given); };
  }

  /// Returns whether the class implements a registered interface that has a function with this name.
  static bool Implements(const Engine::TypeInfo& type, std::string_view method, const std::type_info& iface) {
    const Engine::TypeInfo::Base* base = type.FindBase(iface);
    return base && base->m_type && (base->m_type->FindCall(method) || base->m_type->FindMember(method));
  }

  /// Compares objects by the names of their classes.
  struct TypeComparer {
    template <class X, class Y> static int Compare(const X& x, const Y& y) {
      return Engine::ClassName(x).compare(Engine::ClassName(y));
    }
  };
};

}  // namespace Tessaryn::Utilities
