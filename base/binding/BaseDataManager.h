#pragma once
#include "base/binding/LoomarkController.h"
#include "base/binding/ReflectionDelegate.h"
#include "engine/type/Names.h"
#include "engine/type/SpelledList.h"

#include <optional>
#include <unordered_map>

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// What all data managers can do. A data interface derives from it virtually, as a manager may implement several.
class IBaseDataManager {
public:
  /// The data interface, and the name of its member that has changed.
  using DataChanged = Event<SuperType, std::string_view>;

  virtual ~IBaseDataManager() = default;
  DataChanged& DataUpdated() { return m_onChanged; }
  /// While it isn't, bindings show defaults and actions aren't run.
  virtual bool initialised() const = 0;

  /// The value of a member, by name. The default while the manager isn't initialised, or when a parameter is none.
  template <class T> T GetObject(std::string_view key, std::span<const BoundValue> parameters = {}) {
    return Unbox<T>(GetBoxed(SuperType::Create<T>(), key, parameters));
  }
  virtual BoundValue GetBoxed(SuperType valueType, std::string_view key, std::span<const BoundValue> parameters) = 0;

  /// Announces a change, after the new value is stored: `CallOnChanged<&IHudDataManager::HealthValue>()`.
  template <auto M> void CallOnChanged() {
    static const std::string_view name = NameIn(Engine::Detail::SpelledMembers<M>());
    CallOnChanged(SuperType::Create<std::remove_cvref_t<decltype(*Engine::Detail::ClassOf(M))>>(), name);
  }
  void CallOnChanged(SuperType type, std::string_view key) { m_onChanged.Raise(type, key); }
  /// Stores the value and announces the member, unless it is the same.
  template <auto M, class T, class V> void SetAndAnnounce(T& field, const V& value) {
    if (field == value) return;
    field = value;
    CallOnChanged<M>();
  }

private:
  static std::string_view NameIn(const char* spelled);

  DataChanged m_onChanged;
};

/// Base of the real data managers. The injector makes them: DependencyInjector::InitiateObject.
class BaseDataManager : public Object, public virtual IBaseDataManager {
public:
  using Parameters = std::span<const BoundValue>;

  /// Without `fillParameters` it knows no members until FillMembers tells it some.
  explicit BaseDataManager(bool fillParameters) : m_hasToFill(fillParameters) {}

  bool initialised() const override { return m_initialised ? *m_initialised : AutoIntialised(); }
  /// True announces every member, each time.
  void SetInitialised(bool initialised);
  BoundValue GetBoxed(SuperType valueType, std::string_view key, Parameters parameters) override;

  /// Builds the tables of its interfaces, once. A constructor can't, as it doesn't know the whole class yet.
  void FillParameters();
  /// The members of every data interface that `owner` implements, read on `owner`.
  static void FillMembers(BaseDataManager& dataManagerObject, IBaseDataManager& owner);

  /// Announce the members that are marked with LMUpdate.
  virtual void OnUpdate() { Announce(m_updatePerFrameMember, *this); }
  virtual void OnLateUpdate() { Announce(m_lateUpdatePerFrameMember, *this); }

protected:
  /// False for a manager whose data comes later: it calls SetInitialised then.
  virtual bool AutoIntialised() const { return true; }

private:
  friend class AuthoredDataManager;
  struct Listed {
    SuperType m_interface;
    std::string_view m_name;
    bool operator==(const Listed&) const = default;
  };
  void AddMember(SuperType dataInterface, void* owner, const Member& member);
  static void Announce(const std::vector<Listed>& members, IBaseDataManager& announcer);

  std::unordered_map<SuperType, ReflectionDelegate, SuperType::Hash> m_members;  // by value type
  std::vector<Listed> m_updatePerFrameMember, m_lateUpdatePerFrameMember, m_allMembers;
  ControllerSubscription m_update, m_lateUpdate;
  std::optional<bool> m_initialised;  // none: nobody has said
  bool m_hasToFill;
};

}  // namespace Velk::Corvale::Loomark

namespace Zanter {
namespace Loomark = Velk::Corvale::Loomark;

}  // namespace Zanter
