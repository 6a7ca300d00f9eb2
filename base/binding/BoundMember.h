#pragma once
#include "base/binding/BaseDataManager.h"
#include "base/binding/DataInterface.h"
#include "base/binding/FixedType.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// One slot of a binder: the type of its value and its label. If the slot runs an action, the binder may pass it a
/// value of type `forceParameterType`.
struct TypeDefinition {
  SuperType type;  // empty: any type
  std::string usedOn;
  SuperType forceParameterType;
};

/// The key of a list item: an index or a text.
using ItemKey = std::variant<int32_t, std::string_view>;

/// Where a slot gets its value from: a constant, or a member of a data interface, whose arguments are bound members
/// too. Templates write it as text; see BindingText.h.
class BoundMember {
public:
  /// Id of the row in the compiled table, or -1 if there is none.
  int64_t functionGUID = -1;
  /// The manager that GetObject reads from. The compiled table doesn't use it and asks the DependencyInjector.
  Ref<IBaseDataManager> dataManager;

  const std::string& interfaceName() const { return m_interfaceName; }
  const std::string& variableName() const { return m_variableName; }
  FixedType& fixedType() const { return *m_fixedType; }
  /// True for a member of a data interface, false for a constant.
  bool isBinderParameter() const { return m_isBinderParameter; }
  bool isKey() const { return m_isKey; }
  /// The type of the member's or constant's value.
  SuperType methodParameterType() const { return m_methodParameterType; }
  std::span<BoundMember> parameters() { return m_parameters; }
  std::span<const BoundMember> parameters() const { return m_parameters; }
  bool HasMethodParameters() const { return !m_parameters.empty(); }
  /// All constants among the arguments and their own arguments, depth first. The row in the compiled table takes them
  /// as its arguments.
  std::span<FixedType* const> recursiveFixedTypes() const;
  /// Calls `visit` for this member, then for its parameters, depth first.
  template <class F> void Walk(F&& visit) const {
    visit(*this);
    for (const BoundMember& parameter : m_parameters) parameter.Walk(visit);
  }

  void Setup(std::string_view interfaceName, std::string_view variableName, Ref<IBaseDataManager> manager);
  void SetValue(const BoundValue& value) { m_fixedType->SetValue(value); }
  void Reset() { dataManager = {}; }
  /// Sets the key in all constants that use it. Returns false if there are none.
  static bool SetKeyRecursively(std::span<BoundMember> boundMembers, ItemKey key);

  /// Reads the value through the resolved manager. Returns the default value if there is no manager.
  template <class T> T GetObject() const { return Unbox<T>(GetBoxed(SuperType::Create<T>())); }
  template <class T> T GetObjectWithParameters(std::span<const BoundValue> parameters) const {
    return dataManager ? dataManager->GetObject<T>(m_variableName, parameters) : DefaultOf<T>();
  }
  BoundValue GetBoxed(SuperType valueType) const;
  /// Returns the values of the arguments; unused entries are empty. Each index in `depthPath` steps down to one
  /// argument, whose own arguments are then returned.
  Signature::Arguments GetMethodParameters(std::span<const int> depthPath = {}) const;

private:
  friend class BindingText;

  std::string m_interfaceName, m_variableName;
  std::unique_ptr<FixedType> m_fixedType = std::make_unique<FixedType>();
  bool m_isBinderParameter = true;
  bool m_isKey = false;
  SuperType m_methodParameterType;
  std::vector<BoundMember> m_parameters;
  mutable std::vector<FixedType*> m_recursiveFixedTypes;
};

}  // namespace Velk::Corvale::Loomark
