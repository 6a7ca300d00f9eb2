#pragma once
#include "engine/type/Schema.h"

#include <unordered_map>
#include <unordered_set>

namespace Engine {

/// The registry of classes, in the order of registration. Each library has a function that registers its classes. A
/// program calls these functions before it reads the first file. Base classes with fields must be registered, too:
///
///     void AddMatchTypes(Types& types) { types.Module("Match").Add<SpawnDoor, ControlZone>(); }
class Types {
public:
  /// Sets the module of all classes that are added from now on.
  Types& Module(std::string_view name);
  /// Throws if a different class has the same name. Adding a class again does nothing.
  template <class... T> Types& Add() {
    (AddType(DescriptionOf<T>()), ...);
    return *this;
  }

  /// Names classes of another program that content files may contain, such as classes of the client on a server.
  /// Content ignores their components, assets and entries. Any other unknown name is an error.
  void Skip(std::span<const std::string_view> names) { m_skipped.insert(names.begin(), names.end()); }
  /// Returns false if the class is registered in this program.
  bool IsSkipped(std::string_view name) const { return m_skipped.contains(name) && !Find(name); }

  /// These return null if the class isn't registered.
  const TypeInfo* Find(std::string_view name) const;
  const TypeInfo* Find(const std::type_info& id) const;

  std::span<const TypeInfo* const> All() const { return m_all; }
  std::vector<const TypeInfo*> InModule(std::string_view name) const;
  /// Returns the classes that have this base class or interface.
  std::vector<const TypeInfo*> DerivedFrom(const std::type_info& base) const;

private:
  void AddType(TypeInfo& type);

  std::string m_module;
  std::unordered_map<std::string_view, const TypeInfo*> m_byName, m_byId;  // m_byId uses the compiler's names of types
  std::vector<const TypeInfo*> m_all;
  std::unordered_set<std::string_view> m_skipped;
};

extern Types g_types;

}  // namespace Engine
