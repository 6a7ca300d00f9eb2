#pragma once
#include "base/binding/BaseDataManager.h"

#include <vector>

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// Finds the data manager for each data interface. If none is registered, it uses a copy of the interface's mock asset,
/// or else creates the class that is marked with LMMock. It is emptied when the world ends.
class DependencyInjector {
public:
  struct Dependency {
    SuperType m_type;
    Ref<IBaseDataManager> m_manager;  // null if no manager provides the interface
    void* m_asInterface = nullptr;    // the manager, cast to the interface
  };

  static DependencyInjector& instance();

  /// Creates a manager, owns it, and registers it for its interfaces. The constructor receives `true` for
  /// fillParameters, then `arguments`, then a manager for each further parameter, which must be a pointer to a data
  /// interface.
  template <class T, class... A> Ref<T> InitiateObject(A&&... arguments) {
    if constexpr (std::constructible_from<T, bool, A...>) {
      auto made = std::make_unique<T>(true, std::forward<A>(arguments)...);
      const Ref<T> manager = made.get();
      Adopt(std::move(made));
      return manager;
    } else {
      static_assert(sizeof...(A) < 8, "a data manager's constructor takes `bool fillParameters`, then interfaces");
      return InitiateObject<T>(std::forward<A>(arguments)..., Injected());
    }
  }
  /// Creates a manager whose class is only known at run time. It must be a BaseDataManager that needs no arguments.
  Ref<IBaseDataManager> InitiateObject(const TypeInfo& type);

  /// Returns the manager of an interface, and creates it if necessary. Null if that fails.
  template <class I> Ref<I> GetDependency() {
    return dynamic_cast<I*>(GetDependency(SuperType::Create<I>(), true).Get());
  }
  template <class I> Ref<I> GetDependecy() { return GetDependency<I>(); }
  Ref<IBaseDataManager> GetDependency(SuperType type, bool createIfNull) {
    return GetObject(type, createIfNull).m_manager;
  }
  Dependency GetObject(SuperType type, bool createIfNull);
  /// Finds managers by the full names of their interfaces. Returns false if a name is unknown; `interfaces` then still
  /// holds the others.
  bool GetDependencies(std::span<const std::string> dependenciesTypes, std::vector<Dependency>& interfaces);
  void GetDependencies(std::span<const SuperType> dependenciesTypes, std::vector<Dependency>& interfaces);

  /// Registers a manager that has another owner. An interface that already has a manager keeps it.
  void RegisterInterfaces(IBaseDataManager& baseDataManager);
  /// Unregisters a manager, and destroys it if the injector created it.
  void DeRegisterInterfaces(IBaseDataManager& baseDataManager);
  void ResetInjector();
  /// Counts removals of managers. While it doesn't change, every living manager still serves the interfaces that it did
  /// before.
  static uint64_t Removals() { return s_removals; }

  static std::vector<const TypeInfo*> GetAvailableDependencyInterfaceTypes();
  static std::vector<const TypeInfo*> GetAvailableDependencyClassTypes();

private:
  struct Injected {
    template <std::derived_from<IBaseDataManager> I> operator I*() const { return instance().GetDependency<I>().Get(); }
  };

  void Adopt(std::unique_ptr<BaseDataManager> manager);
  Dependency Create(SuperType type);
  Dependency CreateMock(SuperType type, std::string_view path);

  static inline constinit uint64_t s_removals = 0;
  std::unordered_map<SuperType, Dependency, SuperType::Hash> m_interfaces;
  std::vector<std::unique_ptr<Object>> m_owned;  // in the order of their creation
};

}  // namespace Velk::Corvale::Loomark
