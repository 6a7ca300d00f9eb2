#include "base/binding/AssemblyManager.h"

#include "base/binding/LoomarkController.h"
#include "engine/content/Content.h"
#include "engine/log/Log.h"
#include "engine/type/Schema.h"
#include "engine/type/Types.h"

namespace Velk::Corvale::Loomark {
namespace {

constexpr std::string_view BasicModule = "System", LibraryModule = "Velk.Corvale.Loomark", EngineModule = "Engine";
constexpr std::string_view BuiltInModules[] = {LibraryModule, "Velk.Corvale.Orvix", EngineModule, BasicModule};

struct TypeLookup {
  Ref<AssemblyManager> m_assemblyManager;
  std::vector<std::string> m_assemblies;
  std::map<std::string, SuperType, std::less<>> m_typeCache;
  // The key is an interface or an attribute.
  std::unordered_map<SuperType, std::vector<const TypeInfo*>, SuperType::Hash> m_collected;
};

TypeLookup& Lookup() {
  static TypeLookup lookup;
  return lookup;
}

std::string_view ModuleOf(SuperType type) {
  const std::string_view name = type.typeString();
  for (const std::string_view module : BuiltInModules) {
    if (name.starts_with(module) && name.substr(module.size()).starts_with('.')) return module;
  }
  return AssemblyManager::MainModule;
}

bool IsLoadedModule(std::string_view name) {
  return name == AssemblyManager::MainModule || std::ranges::count(BuiltInModules, name);
}

}  // namespace

std::span<const BasicType> AssemblyManager::BasicTypes() {
  static const BasicType types[] = {
      {&typeid(bool), "System.Boolean"}, {&typeid(int32_t), "System.Int32"}, {&typeid(int64_t), "System.Int64"},
      {&typeid(float), "System.Single"}, {&typeid(double), "System.Double"}, {&typeid(std::string), "System.String"},
  };
  return types;
}

bool AssemblyManager::isReady() {
  Ref<AssemblyManager>& asset = Lookup().m_assemblyManager;
  Content* content = asset ? nullptr : LoomarkController::Module<Content>();
  if (content && content->Has(filename)) {
    asset = content->Load<AssemblyManager>(filename);
    Lookup().m_assemblies.clear();
  }
  return bool(asset);
}

std::span<const std::string> AssemblyManager::GetAssemblies() {
  std::vector<std::string>& resolved = Lookup().m_assemblies;
  if (!isReady()) return resolved;
  const std::vector<std::string>& names = Lookup().m_assemblyManager->m_availableAssemblies;
  if (resolved.size() == names.size()) return resolved;
  resolved.clear();
  for (const std::string& name : names) {
    IsLoadedModule(name) ? resolved.push_back(name) : Log(LogKind::Error, "Cannot find assembly " + name);
  }
  return resolved;
}

SuperType AssemblyManager::Search(std::string_view fullName) {
  const TypeInfo* registered = g_types.Find(fullName.substr(fullName.rfind('.') + 1));
  SuperType type = registered ? SuperType(registered->Id()) : SuperType();
  for (const BasicType& basic : BasicTypes()) {
    if (basic.m_name == fullName) type = *basic.m_type;
  }
  const bool isFound = type && type.typeString() == fullName && std::ranges::count(GetAssemblies(), ModuleOf(type));
  return isFound ? type : SuperType();
}

SuperType AssemblyManager::GetType(std::string_view type) {
  if (type.empty()) {
    Log(LogKind::Warning, "trying to get type without a vaid string");
    return {};
  }
  auto& cache = Lookup().m_typeCache;
  if (const auto known = cache.find(type); known != cache.end()) return known->second;
  // A failed search is only final, and cached, once the list of modules is loaded.
  return isReady() ? cache.emplace(type, Search(type)).first->second : SuperType();
}

std::vector<const TypeInfo*> AssemblyManager::GetTypes(bool useStoredAssemblies) {
  if (!useStoredAssemblies) return {g_types.All().begin(), g_types.All().end()};
  std::vector<const TypeInfo*> types;
  for (const std::string& module : GetAssemblies()) {
    std::ranges::copy_if(g_types.All(), std::back_inserter(types),
                         [&](const TypeInfo* type) { return ModuleOf(type->Id()) == module; });
  }
  return types;
}

const std::vector<const TypeInfo*>& AssemblyManager::Collect(SuperType key, bool useStoredAssemblies,
                                                             bool (*fits)(const TypeInfo&, SuperType key)) {
  std::vector<const TypeInfo*>& found = Lookup().m_collected[key];
  if (found.empty()) {
    found = GetTypes(useStoredAssemblies);
    std::erase_if(found, [&](const TypeInfo* type) { return !fits(*type, key); });
  }
  return found;
}

const std::vector<const TypeInfo*>& AssemblyManager::GetTypesThatImplementAnInterface(SuperType interfaceType,
                                                                                      bool useStoredAssemblies) {
  return Collect(interfaceType, useStoredAssemblies, [](const TypeInfo& type, SuperType wanted) {
    return type.Id() != *wanted.type() && type.FindBase(*wanted.type());
  });
}

void AssemblyManager::AddAssembly(std::string_view name) {
  if (!std::ranges::count(m_availableAssemblies, name)) m_availableAssemblies.emplace_back(name);
}

void AssemblyManager::AddDefaultData() {
  for (const std::string_view name : {MainModule, LibraryModule, EngineModule, BasicModule}) AddAssembly(name);
  for (const TypeInfo* type : GetTypesThatImplementAnInterface(typeid(IDefaultAssemblies), false)) {
    for (const std::string& name : type->Make<IDefaultAssemblies>()->GetAssemblies()) AddAssembly(name);
  }
  Lookup().m_assemblyManager = this;
  Lookup().m_assemblies.clear();
}

void AssemblyManager::Describe(Schema<AssemblyManager>& s) { s.Fields<&AssemblyManager::m_availableAssemblies>(); }

}  // namespace Velk::Corvale::Loomark
