#pragma once
#include "base/binding/LoomarkController.h"
#include "base/binding/ReflectionDelegate.h"
#include "engine/type/Names.h"
#include "engine/type/TemplateArguments.h"

#include <optional>
#include <unordered_map>

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// Base of all data managers, which provide the values and actions that screens bind to. Data interfaces derive from it
/// virtually, because one manager may implement several of them.
class IBaseDataManager {
public:
  /// Raised with the data interface and the name of its member that has changed.
  using DataChanged = Event<SuperType, std::string_view>;

  virtual ~IBaseDataManager() = default;
  DataChanged& DataUpdated() { return m_onChanged; }
  /// Whether the data is available. While it isn't, bindings show default values and actions aren't run.
  virtual bool initialised() const = 0;

  /// Returns the value of a member by name, or the default value if the manager isn't initialised or a parameter is
  /// null.
  template <class T> T GetObject(std::string_view key, std::span<const BoundValue> parameters = {}) {
    return Unbox<T>(GetBoxed(SuperType::Create<T>(), key, parameters));
  }
  virtual BoundValue GetBoxed(SuperType valueType, std::string_view key, std::span<const BoundValue> parameters) = 0;

  /// Announces that a member has changed. Call it after storing the new value:
  /// `CallOnChanged<&IHudDataManager::HealthValue>()`.
  template <auto M> void CallOnChanged() {
    static const std::string_view name = NameIn(Engine::Detail::PrettyMembers<M>());
    CallOnChanged(SuperType::Create<std::remove_cvref_t<decltype(*Engine::Detail::ClassOf(M))>>(), name);
  }
  void CallOnChanged(SuperType type, std::string_view key) { m_onChanged.Raise(type, key); }
  /// Stores the value and announces the change, unless the value is the same as before.
  template <auto M, class T, class V> void SetAndAnnounce(T& field, const V& value) {
    if (field == value) return;
    field = value;
    CallOnChanged<M>();
  }

private:
  static std::string_view NameIn(const char* prettyFunction);

  DataChanged m_onChanged;
};

/// Base of all data managers except mocks. DependencyInjector::InitiateObject creates them.
class BaseDataManager : public Object, public virtual IBaseDataManager {
public:
  using Parameters = std::span<const BoundValue>;

  /// If `fillParameters` is false, the manager has no members until FillMembers adds some.
  explicit BaseDataManager(bool fillParameters) : m_hasToFill(fillParameters) {}

  bool initialised() const override { return m_initialised ? *m_initialised : AutoIntialised(); }
  /// Each call with true announces a change of every member.
  void SetInitialised(bool initialised);
  BoundValue GetBoxed(SuperType valueType, std::string_view key, Parameters parameters) override;

  /// Builds the tables of members at the first call. The constructor can't, because the derived class isn't complete
  /// then.
  void FillParameters();
  /// Adds the members of every data interface that `owner` implements. Their values are read from `owner`.
  static void FillMembers(BaseDataManager& dataManagerObject, IBaseDataManager& owner);

  /// These announce the members that are marked with LMUpdate.
  virtual void OnUpdate() { Announce(m_updatePerFrameMember, *this); }
  virtual void OnLateUpdate() { Announce(m_lateUpdatePerFrameMember, *this); }

protected:
  /// Returns false for a manager whose data arrives later. It calls SetInitialised then.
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

  std::unordered_map<SuperType, ReflectionDelegate, SuperType::Hash> m_members;  // the key is the type of the value
  std::vector<Listed> m_updatePerFrameMember, m_lateUpdatePerFrameMember, m_allMembers;
  ControllerSubscription m_update, m_lateUpdate;
  std::optional<bool> m_initialised;  // null until SetInitialised is called
  bool m_hasToFill;
};

}  // namespace Velk::Corvale::Loomark

namespace Zanter {
namespace Loomark = Velk::Corvale::Loomark;

}  // namespace Zanter
