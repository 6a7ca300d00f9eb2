#pragma once
#include "base/binding/Extensions.h"
#include "base/binding/SuperString.h"
#include "base/binding/TypedReturns.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

class BaseModelView;

/// Base of the components that connect a screen to its data. A binder has slots, and each slot is bound to a constant
/// or to a member of a data interface, which the binder shows, applies or calls. The binder's model view calls
/// Configure whenever a slot's value may have changed. That can happen before the binder wakes up and while it is
/// disabled.
///
///     { "type": "IntToTextBinder", "bindings": ["IGameModeDataManager.TeamScore(0)"] }
class BaseBinder : public Component {
public:
  virtual void Configure(int /*index*/) {}
  /// Clears the resolved managers. Derived binders also find the targets that the file doesn't name.
  virtual void Reset();
  virtual std::vector<TypeDefinition> GetSupportedTypeDefinitions() const = 0;
  /// Bound members that aren't slots. The binder is also configured when one of them changes.
  virtual std::span<BoundMember> GetAdditionalBoundMembers() { return {}; }
  virtual std::string_view GetToolTip() const = 0;

  /// True if the binder reads values with BoundMember::GetObject. Its view must then resolve the managers.
  virtual bool ReadsThroughManagers() const { return false; }
  /// True if the binder shows something, and therefore does nothing without a model view.
  virtual bool NeedsModelView() const { return true; }
  /// The model view to which this binder passes a key, or null. That view doesn't drive this binder, because the two
  /// would then configure each other endlessly.
  virtual const BaseModelView* KeyedView() const { return nullptr; }

  /// Sets the bindings of a binder that is created by code and not loaded from a file.
  void SetBindings(std::vector<std::string> bindings);
  /// Errors in the bindings, one line each. A slot with an error shows the default value.
  const std::vector<std::string>& Errors() const { return m_errors; }
  std::span<BoundMember> BoundMembers() { return m_boundMembers; }
  /// Calls `visit` for the members of the slots, then for the additional ones.
  template <class F> void EachBoundMember(F visit) {
    for (BoundMember& member : m_boundMembers) visit(member);
    for (BoundMember& member : GetAdditionalBoundMembers()) visit(member);
  }

  /// Returns how many of the given changes concern members that this binder uses.
  int CountSupported(std::span<const SuperString> keys);
  bool BinderSupportsType(SuperString key) { return CountSupported({&key, 1}) > 0; }
  int GetSupportedCount() const { return int(GetSupportedTypeDefinitions().size()); }
  bool HasMethodParameters(int index) const { return m_boundMembers[index].HasMethodParameters(); }
  /// Returns the arguments of a slot's member. The first index selects the slot; each further one steps down to an
  /// argument.
  Signature::Arguments GetMethodParameters(std::span<const int> depthPathStart) const;
  /// Passes a list item's key to the members that use it. Returns false if there are none.
  bool SetKey(ItemKey key);

  void WhenLoaded() override;
  static void Describe(Schema<BaseBinder>&);

protected:
  /// Reads a slot's value through the compiled table (ICompiledBinder): `Read(&IBoolReturn::GetBoolValue, index)`.
  template <class T, class I>
  T Read(T (I::*getter)(const BoundMember&, DynamicData), int index, DynamicData dynamicData = {}) const {
    return (LoomarkController::CompiledBinderAs<I>().*getter)(m_boundMembers[index], dynamicData);
  }
  bool ReadBool(int index) const { return Read(&IBoolReturn::GetBoolValue, index); }
  int32_t ReadInt(int index) const { return Read(&IIntReturn::GetIntValue, index); }
  float ReadFloat(int index) const { return Read(&IFloatReturn::GetFloatValue, index); }
  Colour ReadColor(int index) const { return Read(&IColorReturn::GetColorValue, index); }
  std::string_view ReadString(int index) const { return Read(&IStringReturn::GetStringValue, index); }
  void RunAction(int index) const;
  /// Runs the slot's action and passes it a value. Does nothing if the slot holds a constant.
  void RunAction(int index, IBindType& handedValue) const;
  /// Runs the actions of all slots in order. Stops if one of them destroys the binder.
  void RunActions() const;

  /// Describes a slot. `handed` is the type of the value that RunAction passes to its action, if any.
  template <class T> static TypeDefinition Slot(std::string label, SuperType handed = {}) {
    return {SuperType::Create<T>(), std::move(label), handed};
  }
  /// Finds the target if the file names none: on the binder's node, else below it, else above it.
  template <class T> void FindTarget(Ref<T>& target) const {
    if (!target) target = EngineExtensions::TryGetComponent<T>(*this);
  }
  template <class T> void FindOwnTarget(Ref<T>& target) const {
    if (!target) target = GetNode().Find<T>();
  }
  /// Parses one binding. If the text is invalid, records an error and returns a member that reads as the default value.
  BoundMember Parse(std::string_view text, const TypeDefinition& slot);

  std::vector<std::string> m_bindings;
  std::vector<BoundMember> m_boundMembers;

private:
  void AddError(std::string error);

  std::vector<Ref<Object>> m_objects;  // objects that the bindings use as constants
  std::string m_description;
  std::vector<int32_t> m_fullArraySupportedType;  // hashes of the keys of all members used; built on first use
  bool m_hasKeys = false;
  std::vector<std::string> m_errors;
};

/// A binder with one slot of type T, whose value it writes to a component of class Target.
template <class T, class Target> class TargetBinder : public BaseBinder {
public:
  void Reset() override {
    BaseBinder::Reset();
    FindTarget(m_target);
  }
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override { return {Slot<T>(std::string(m_label))}; }
  std::string_view GetToolTip() const override { return m_toolTip; }

protected:
  TargetBinder(std::string_view slotLabel, std::string_view toolTip) : m_label(slotLabel), m_toolTip(toolTip) {}
  /// `name` is the key of the target in files.
  template <class Binder> static void DescribeTarget(Schema<Binder>& s, std::string_view name) {
    s.template Named<&TargetBinder::m_target>(name).template Annotate<&TargetBinder::m_target>(MayBeEmpty());
  }

  Ref<Target> m_target;

private:
  std::string_view m_label, m_toolTip;
};

}  // namespace Velk::Corvale::Loomark
