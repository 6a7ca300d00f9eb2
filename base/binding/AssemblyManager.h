#pragma once
#include "base/binding/SuperType.h"
#include "engine/content/Asset.h"
#include "engine/type/TypeInfo.h"

#include <span>
#include <vector>

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// A module asks to be searched for types by registering a class that implements this.
class IDefaultAssemblies {
public:
  virtual ~IDefaultAssemblies() = default;
  virtual std::vector<std::string> GetAssemblies() const = 0;
};

/// A type of the language, and its full name in bindings.
struct BasicType {
  const std::type_info* m_type;
  std::string_view m_name;
};

/// Finds registered types by name, interface or mark, in the modules that its asset lists. A type's module is its
/// namespace for the engine and the two UI libraries, and the game's main module for all others. No two registered
/// classes share a name, so the order of the modules never decides which one is found.
class AssemblyManager : public Asset {
public:
  static constexpr std::string_view filename = "LoomarkAssemblyData";
  static constexpr std::string_view MainModule = "Zanter";

  /// The asset is loaded. It can be once there is a LoomarkController.
  static bool isReady();
  /// The listed modules that exist.
  static std::span<const std::string> GetAssemblies();
  /// By full name; empty when there is none. Answers are kept, also that one.
  static SuperType GetType(std::string_view type);
  /// The same, asked anew and in silence.
  static SuperType Search(std::string_view fullName);
  static std::string_view GetTypeName(SuperType type) { return type.typeString(); }

  /// Registered classes, module by module. Without `useStoredAssemblies`, those of all modules.
  static std::vector<const TypeInfo*> GetTypes(bool useStoredAssemblies);
  static const std::vector<const TypeInfo*>& GetTypesThatImplementAnInterface(SuperType interfaceType,
                                                                              bool useStoredAssemblies);
  template <class Mark> static const std::vector<const TypeInfo*>& GetTypesWithAttribute(bool useStoredAssemblies) {
    return Collect(typeid(Mark), useStoredAssemblies,
                   [](const TypeInfo& type, SuperType) { return type.GetAttributes().Find<Mark>() != nullptr; });
  }
  static std::span<const BasicType> BasicTypes();

  const std::vector<std::string>& availableAssemblies() const { return m_availableAssemblies; }
  /// Lists the usual modules and those that ask for it, and makes this the loaded asset.
  void AddDefaultData();
  void AddAssembly(std::string_view name);

  static void Describe(Schema<AssemblyManager>&);

private:
  static const std::vector<const TypeInfo*>& Collect(SuperType key, bool useStoredAssemblies,
                                                     bool (*fits)(const TypeInfo&, SuperType key));

  std::vector<std::string> m_availableAssemblies;
};

}  // namespace Velk::Corvale::Loomark
