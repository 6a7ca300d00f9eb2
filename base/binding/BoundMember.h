#pragma once
#include "base/binding/BaseDataManager.h"
#include "base/binding/DataInterface.h"
#include "base/binding/FixedType.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// One slot of a binder: the type of its value and its label. A slot that is an action may hand it a value.
struct TypeDefinition {
  SuperType type;  // empty: any
  std::string usedOn;
  SuperType forceParameterType;
};

/// The key of a list item: an index or a text.
using ItemKey = std::variant<int32_t, std::string_view>;

/// Where a value comes from: a member of a data interface, whose arguments are bound members again, or a constant.
/// Templates write it as text; see BindingText.h.
class BoundMember {
public:
  /// Of its row in the compiled table; -1 without one.
  int64_t functionGUID = -1;
  /// For GetObject. The compiled table asks the injector instead.
  Ref<IBaseDataManager> dataManager;

  const std::string& interfaceName() const { return m_interfaceName; }
  const std::string& variableName() const { return m_variableName; }
  FixedType& fixedType() const { return *m_fixedType; }
  /// False for a constant.
  bool isBinderParameter() const { return m_isBinderParameter; }
  bool isKey() const { return m_isKey; }
  /// The type of its value.
  SuperType methodParameterType() const { return m_methodParameterType; }
  std::span<BoundMember> parameters() { return m_parameters; }
  std::span<const BoundMember> parameters() const { return m_parameters; }
  bool HasMethodParameters() const { return !m_parameters.empty(); }
  /// The constants of its tree, depth first: the arguments of its row.
  std::span<FixedType* const> recursiveFixedTypes() const;
  /// Itself, then its parameters, depth first.
  template <class F> void Walk(F&& visit) const {
    visit(*this);
    for (const BoundMember& parameter : m_parameters) parameter.Walk(visit);
  }

  void Setup(std::string_view interfaceName, std::string_view variableName, Ref<IBaseDataManager> manager);
  void SetValue(const BoundValue& value) { m_fixedType->SetValue(value); }
  void Reset() { dataManager = {}; }
  /// Gives the key to every constant that asks for it. False when there is none.
  static bool SetKeyRecursively(std::span<BoundMember> boundMembers, ItemKey key);

  /// Reads through the resolved manager; the default without one.
  template <class T> T GetObject() const { return Unbox<T>(GetBoxed(SuperType::Create<T>())); }
  template <class T> T GetObjectWithParameters(std::span<const BoundValue> parameters) const {
    return dataManager ? dataManager->GetObject<T>(m_variableName, parameters) : DefaultOf<T>();
  }
  BoundValue GetBoxed(SuperType valueType) const;
  /// The values of its parameters, or of those of the member that the indexes lead down to. The rest is none.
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
