#pragma once
#include "base/binding/Extensions.h"
#include "base/binding/SuperString.h"
#include "base/binding/TypedReturns.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

class BaseModelView;

/// Shows or drives one thing from bound members, one for each of its slots. Its model view calls Configure whenever a
/// slot's value may have changed; that can be before the binder wakes, and while it is switched off.
///
///     { "type": "IntToTextBinder", "bindings": ["IGameModeDataManager.TeamScore(0)"] }
class BaseBinder : public Component {
public:
  virtual void Configure(int /*index*/) {}
  /// Forgets resolved managers, and finds the targets that the file has left out.
  virtual void Reset();
  virtual std::vector<TypeDefinition> GetSupportedTypeDefinitions() const = 0;
  /// Members beside the slots, whose changes configure the binder as well.
  virtual std::span<BoundMember> GetAdditionalBoundMembers() { return {}; }
  virtual std::string_view GetToolTip() const = 0;

  /// It reads with BoundMember::GetObject, so its view has to resolve the managers.
  virtual bool ReadsThroughManagers() const { return false; }
  /// It shows something, and so is of no use without a view.
  virtual bool NeedsModelView() const { return true; }
  /// The view to which it hands a key. That one doesn't drive it, or they would go round in circles.
  virtual const BaseModelView* KeyedView() const { return nullptr; }

  /// For a binder that code makes, in place of the file's `bindings`.
  void SetBindings(std::vector<std::string> bindings);
  /// What is wrong with its bindings, a line each. Such a slot shows the default.
  const std::vector<std::string>& Faults() const { return m_faults; }
  std::span<BoundMember> BoundMembers() { return m_boundMembers; }
  /// The slots' members, then the additional ones.
  template <class F> void EachBoundMember(F visit) {
    for (BoundMember& member : m_boundMembers) visit(member);
    for (BoundMember& member : GetAdditionalBoundMembers()) visit(member);
  }

  /// How many of the changes concern one of its members.
  int CountSupported(std::span<const SuperString> keys);
  bool BinderSupportsType(SuperString key) { return CountSupported({&key, 1}) > 0; }
  int GetSupportedCount() const { return int(GetSupportedTypeDefinitions().size()); }
  bool HasMethodParameters(int index) const { return m_boundMembers[index].HasMethodParameters(); }
  /// The first index is the slot's.
  Signature::Arguments GetMethodParameters(std::span<const int> depthPathStart) const;
  /// False when none of its members takes a key.
  bool SetKey(ItemKey key);

  void WhenLoaded() override;
  static void Describe(Schema<BaseBinder>&);

protected:
  /// Asks the compiled table for a slot: `Read(&IBoolReturn::GetBoolValue, index)`.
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
  /// Unless the slot holds a constant.
  void RunAction(int index, IBindType& handedValue) const;
  /// Of every slot, in order, for as long as the binder lives.
  void RunActions() const;

  template <class T> static TypeDefinition Slot(std::string label, SuperType handed = {}) {
    return {SuperType::Create<T>(), std::move(label), handed};
  }
  /// Where the file names none: on the binder's node, else below it, else above it.
  template <class T> void FindTarget(Ref<T>& target) const {
    if (!target) target = EngineExtensions::TryGetComponent<T>(*this);
  }
  template <class T> void FindOwnTarget(Ref<T>& target) const {
    if (!target) target = GetNode().Find<T>();
  }
  /// A text that is wrong becomes a fault, and a member that reads as the default.
  BoundMember Parse(std::string_view text, const TypeDefinition& slot);

  std::vector<std::string> m_bindings;
  std::vector<BoundMember> m_boundMembers;

private:
  void AddFault(std::string fault);

  std::vector<Ref<Object>> m_objects;  // that bindings name as constants
  std::string m_description;
  std::vector<int32_t> m_fullArraySupportedType;  // hashes of its keys; built on first use
  bool m_hasKeys = false;
  std::vector<std::string> m_faults;
};

/// A binder of one slot, of type T, that writes to a component of class Target.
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
  /// `name` is the target's in files.
  template <class Binder> static void DescribeTarget(Schema<Binder>& s, std::string_view name) {
    s.template Named<&TargetBinder::m_target>(name).template Annotate<&TargetBinder::m_target>(MayBeEmpty());
  }

  Ref<Target> m_target;

private:
  std::string_view m_label, m_toolTip;
};

}  // namespace Velk::Corvale::Loomark
