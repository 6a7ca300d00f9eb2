#pragma once
#include "engine/type/Schema.h"

#include <unordered_map>
#include <unordered_set>

namespace Engine {

/// All registered classes, in the order of registration. Each library has a function that registers its own, and a
/// program calls these one after the other, before it reads the first file. Bases that have fields are registered, too:
///
///     void AddMatchTypes(Types& types) { types.Module("Match").Add<SpawnDoor, ControlZone>(); }
class Types {
public:
  /// What is added from now on belongs to that module.
  Types& Module(std::string_view name);
  /// Throws when another class has the same name. A class that is here already stays as it is.
  template <class... T> Types& Add() {
    (AddType(DescriptionOf<T>()), ...);
    return *this;
  }

  /// Names classes of another program that files may name here as well, such as those of a client on its server.
  /// Content passes over their components, assets and entries. Any other unknown name is an error.
  void Skip(std::span<const std::string_view> names) { m_skipped.insert(names.begin(), names.end()); }
  /// False when the class is registered after all.
  bool IsSkipped(std::string_view name) const { return m_skipped.contains(name) && !Find(name); }

  /// None when it isn't registered.
  const TypeInfo* Find(std::string_view name) const;
  const TypeInfo* Find(const std::type_info& id) const;

  std::span<const TypeInfo* const> All() const { return m_all; }
  std::vector<const TypeInfo*> InModule(std::string_view name) const;
  /// Those that have this base or interface.
  std::vector<const TypeInfo*> DerivedFrom(const std::type_info& base) const;

private:
  void AddType(TypeInfo& type);

  std::string m_module;
  std::unordered_map<std::string_view, const TypeInfo*> m_byName, m_byId;  // the latter by the compiler's own names
  std::vector<const TypeInfo*> m_all;
  std::unordered_set<std::string_view> m_skipped;
};

extern Types g_types;

}  // namespace Engine
