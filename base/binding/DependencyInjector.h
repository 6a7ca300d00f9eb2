#pragma once
#include "base/binding/BaseDataManager.h"

#include <vector>

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// Knows the data manager that serves each data interface. Where nobody has registered one, it takes a copy of the
/// interface's mock asset, or else makes the class that is marked with LMMock. It is emptied when the world ends.
class DependencyInjector {
public:
  struct Dependency {
    SuperType m_type;
    Ref<IBaseDataManager> m_manager;  // none when nobody serves the interface
    void* m_asInterface = nullptr;    // the manager, for the interface's members
  };

  static DependencyInjector& instance();

  /// Makes a manager, owns it, and registers it under its interfaces. The constructor gets `true` for fillParameters,
  /// then `arguments`, then a manager for each further parameter, which must be a pointer to a data interface.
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
  /// For a class that is known only at run time. It has to be a BaseDataManager that can be made without arguments.
  Ref<IBaseDataManager> InitiateObject(const TypeInfo& type);

  /// The manager of an interface, made on demand. None when that fails.
  template <class I> Ref<I> GetDependency() {
    return dynamic_cast<I*>(GetDependency(SuperType::Create<I>(), true).Get());
  }
  template <class I> Ref<I> GetDependecy() { return GetDependency<I>(); }
  Ref<IBaseDataManager> GetDependency(SuperType type, bool createIfNull) {
    return GetObject(type, createIfNull).m_manager;
  }
  Dependency GetObject(SuperType type, bool createIfNull);
  /// By full names. False when one of them names no type; the others are there all the same.
  bool GetDependencies(std::span<const std::string> dependenciesTypes, std::vector<Dependency>& interfaces);
  void GetDependencies(std::span<const SuperType> dependenciesTypes, std::vector<Dependency>& interfaces);

  /// For a manager that somebody else owns. An interface that is served already stays with its manager.
  void RegisterInterfaces(IBaseDataManager& baseDataManager);
  /// A manager that the injector has made ends with that.
  void DeRegisterInterfaces(IBaseDataManager& baseDataManager);
  void ResetInjector();
  /// While this count stands, a manager that lives still serves what it has served.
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
  std::vector<std::unique_ptr<Object>> m_owned;  // in the order of their making
};

}  // namespace Velk::Corvale::Loomark
