#include "base/binding/DependencyInjector.h"

#include "base/binding/AssemblyManager.h"
#include "base/binding/DataInterface.h"
#include "engine/content/Content.h"
#include "engine/log/Log.h"
#include "engine/text/Format.h"
#include "engine/type/Types.h"

namespace Velk::Corvale::Loomark {
namespace {

bool HasDataInterface(const TypeInfo& type) {
  return !IsDataInterface(&type) && std::ranges::any_of(type.Bases(), IsDataInterface, &TypeInfo::Base::m_type);
}

DependencyInjector::Dependency Serving(IBaseDataManager& manager, const TypeInfo::Base& base) {
  return {*base.m_id, &manager, base.In(dynamic_cast<void*>(&manager))};
}

}  // namespace

DependencyInjector& DependencyInjector::instance() {
  // The injector is never destroyed, because static objects may use it until the program ends.
  static auto& injector = *new DependencyInjector;
  return injector;
}

Ref<IBaseDataManager> DependencyInjector::InitiateObject(const TypeInfo& type) {
  std::unique_ptr<BaseDataManager> made = type.Make<BaseDataManager>();
  const Ref<IBaseDataManager> manager = made.get();
  made ? Adopt(std::move(made)) : Log(LogKind::Error, Format("No contructor found for {0}", SuperType(type.Id())));
  return manager;
}

void DependencyInjector::Adopt(std::unique_ptr<BaseDataManager> manager) {
  RegisterInterfaces(*manager);
  m_owned.push_back(std::move(manager));
}

void DependencyInjector::RegisterInterfaces(IBaseDataManager& baseDataManager) {
  const TypeInfo* type = g_types.Find(typeid(baseDataManager));
  if (!type) return Log(LogKind::Error, "Cannot find type " + ClassName(baseDataManager));
  if (auto* real = dynamic_cast<BaseDataManager*>(&baseDataManager)) real->FillParameters();
  for (const TypeInfo::Base& base : type->Bases()) {
    if (!IsDataInterface(base.m_type)) continue;
    Dependency& entry = m_interfaces[*base.m_id];
    if (entry.m_manager) {
      Log(LogKind::Warning, entry.m_type.ToString() + " Being ignored by injector as it already contains this");
    } else {
      entry = Serving(baseDataManager, base);
    }
  }
}

void DependencyInjector::DeRegisterInterfaces(IBaseDataManager& baseDataManager) {
  ++s_removals;
  std::erase_if(m_interfaces, [&](const auto& entry) { return entry.second.m_manager.Get() == &baseDataManager; });
  const auto owned = std::ranges::find(m_owned, dynamic_cast<Object*>(&baseDataManager), &std::unique_ptr<Object>::get);
  if (owned == m_owned.end()) return;
  const std::unique_ptr<Object> ending = std::move(*owned);  // its destructor may call this function again
  m_owned.erase(owned);
}

void DependencyInjector::ResetInjector() {
  ++s_removals;
  for (const auto& [type, entry] : std::exchange(m_interfaces, {})) {
    if (auto* component = dynamic_cast<Component*>(entry.m_manager.Get())) DestroyNow(*component);
  }
  for (auto owned = std::exchange(m_owned, {}); !owned.empty();) owned.pop_back();
}

DependencyInjector::Dependency DependencyInjector::GetObject(SuperType type, bool createIfNull) {
  const auto found = m_interfaces.find(type);
  if (found != m_interfaces.end() && found->second.m_manager) return found->second;
  return type && createIfNull ? Create(type) : Dependency{type};
}

DependencyInjector::Dependency DependencyInjector::Create(SuperType type) {
  Log(LogKind::Warning, Format("No data found for {0}, using mock", type.ShortName()));
  const std::string mock = Format("Mocks/{0}Mock", type.ShortName().substr(1));
  const Content* content = LoomarkController::Module<Content>();
  if (content && content->Has(mock)) return CreateMock(type, mock);
  if (!AssemblyManager::isReady()) return {type};

  for (const TypeInfo* candidate : AssemblyManager::GetTypes(true)) {
    if (!candidate->GetAttributes().Find<LMMock>() || !candidate->FindBase(*type.type())) continue;
    InitiateObject(*candidate);
    return GetObject(type, false);
  }
  Log(LogKind::Error, Format("No object of type {0}", type));
  return {type};
}

DependencyInjector::Dependency DependencyInjector::CreateMock(SuperType type, std::string_view path) {
  Content& content = *LoomarkController::Module<Content>();
  const Ref<Asset> original = content.Load<Asset>(path);
  std::unique_ptr<Asset> copy = original ? content.Copy(*original) : nullptr;
  auto* manager = dynamic_cast<IBaseDataManager*>(copy.get());
  const TypeInfo::Base* base = manager ? g_types.Find(typeid(*manager))->FindBase(*type.type()) : nullptr;
  if (!base) {
    Log(LogKind::Error, Format("No object of type {0}", type.ShortName()));
    return {type};
  }
  m_owned.push_back(std::move(copy));
  return m_interfaces[type] = Serving(*manager, *base);
}

bool DependencyInjector::GetDependencies(std::span<const std::string> dependenciesTypes,
                                         std::vector<Dependency>& interfaces) {
  std::vector<SuperType> types;
  for (const std::string& name : dependenciesTypes) {
    if (const SuperType type = AssemblyManager::GetType(name)) types.push_back(type);
  }
  GetDependencies(types, interfaces);
  return types.size() == dependenciesTypes.size();
}

void DependencyInjector::GetDependencies(std::span<const SuperType> dependenciesTypes,
                                         std::vector<Dependency>& interfaces) {
  interfaces.clear();
  for (const SuperType type : dependenciesTypes) interfaces.push_back(GetObject(type, true));
}

std::vector<const TypeInfo*> DependencyInjector::GetAvailableDependencyInterfaceTypes() {
  std::vector<const TypeInfo*> types = AssemblyManager::GetTypes(true);
  std::erase_if(types, std::not_fn(IsDataInterface));
  return types;
}

std::vector<const TypeInfo*> DependencyInjector::GetAvailableDependencyClassTypes() {
  std::vector<const TypeInfo*> types = AssemblyManager::GetTypes(true);
  std::erase_if(types, [](const TypeInfo* type) { return !HasDataInterface(*type); });
  return types;
}

}  // namespace Velk::Corvale::Loomark
