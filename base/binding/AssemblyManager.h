#pragma once
#include "base/binding/SuperType.h"
#include "engine/content/Asset.h"
#include "engine/type/TypeInfo.h"

#include <span>
#include <vector>

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// Registered classes that implement this add modules to those that are searched for types.
class IDefaultAssemblies {
public:
  virtual ~IDefaultAssemblies() = default;
  virtual std::vector<std::string> GetAssemblies() const = 0;
};

/// A built-in type, such as an integer, and its full name in bindings.
struct BasicType {
  const std::type_info* m_type;
  std::string_view m_name;
};

/// Finds registered types by name, interface or attribute in the modules that its asset lists. The module of a type is
/// its namespace if the type belongs to the engine or to one of the two UI libraries; all other types are in the game's
/// main module. Names of registered classes are unique, so the order of the modules doesn't matter.
class AssemblyManager : public Asset {
public:
  static constexpr std::string_view filename = "LoomarkAssemblyData";
  static constexpr std::string_view MainModule = "Zanter";

  /// Loads the asset if necessary. Returns false if that isn't possible, for example because there is no
  /// LoomarkController yet.
  static bool isReady();
  /// Names of the listed modules that exist.
  static std::span<const std::string> GetAssemblies();
  /// Finds a type by its full name. Returns an empty type if not found. Results are cached, including failures.
  static SuperType GetType(std::string_view type);
  /// Like GetType, but without cache and log messages.
  static SuperType Search(std::string_view fullName);
  static std::string_view GetTypeName(SuperType type) { return type.typeString(); }

  /// Registered classes of the listed modules, or of all modules if `useStoredAssemblies` is false.
  static std::vector<const TypeInfo*> GetTypes(bool useStoredAssemblies);
  static const std::vector<const TypeInfo*>& GetTypesThatImplementAnInterface(SuperType interfaceType,
                                                                              bool useStoredAssemblies);
  template <class Mark> static const std::vector<const TypeInfo*>& GetTypesWithAttribute(bool useStoredAssemblies) {
    return Collect(typeid(Mark), useStoredAssemblies,
                   [](const TypeInfo& type, SuperType) { return type.GetAttributes().Find<Mark>() != nullptr; });
  }
  static std::span<const BasicType> BasicTypes();

  const std::vector<std::string>& availableAssemblies() const { return m_availableAssemblies; }
  /// Lists the default modules and those named by IDefaultAssemblies classes, and makes this the asset in use.
  void AddDefaultData();
  void AddAssembly(std::string_view name);

  static void Describe(Schema<AssemblyManager>&);

private:
  static const std::vector<const TypeInfo*>& Collect(SuperType key, bool useStoredAssemblies,
                                                     bool (*fits)(const TypeInfo&, SuperType key));

  std::vector<std::string> m_availableAssemblies;
};

}  // namespace Velk::Corvale::Loomark
