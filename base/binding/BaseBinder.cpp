#include "base/binding/BaseBinder.h"

#include "base/binding/BindingText.h"
#include "engine/log/Log.h"
#include "engine/text/Format.h"

namespace Velk::Corvale::Loomark {

void BaseBinder::Reset() {
  for (BoundMember& member : m_boundMembers) member.Reset();
}

void BaseBinder::SetBindings(std::vector<std::string> bindings) {
  m_bindings = std::move(bindings);
  WhenLoaded();
}

void BaseBinder::WhenLoaded() {
  m_boundMembers.clear();
  m_errors.clear();
  m_hasKeys = false;
  Reset();
  const std::vector<TypeDefinition> slots = GetSupportedTypeDefinitions();
  if (m_bindings.size() != slots.size()) {
    AddError(Format("it has {0} slots, but {1} bindings ({2})", slots.size(), m_bindings.size(), GetToolTip()));
  }
  for (size_t i = 0; i < slots.size(); ++i) {
    m_boundMembers.push_back(i < m_bindings.size() ? Parse(m_bindings[i], slots[i]) : BoundMember());
  }
}

BoundMember BaseBinder::Parse(std::string_view text, const TypeDefinition& slot) {
  try {
    return BindingText::Parse(text, slot, m_objects);
  } catch (const std::invalid_argument& error) {
    AddError(Format("slot \"{0}\", {1}: {2}", slot.usedOn, text, error.what()));
    return {};
  }
}

void BaseBinder::AddError(std::string error) {
  m_errors.push_back(Format("{0}:{1}: {2}", GetNode().Path(), ClassName(*this), error));
  Log(LogKind::Warning, m_errors.back(), this);
}

int BaseBinder::CountSupported(std::span<const SuperString> keys) {
  if (!std::exchange(m_hasKeys, true)) {
    m_fullArraySupportedType.clear();
    EachBoundMember([&](const BoundMember& top) {
      top.Walk([&](const BoundMember& member) {
        const SuperString key(member.interfaceName(), member.variableName());
        const bool isNew = key.hasValue() && !std::ranges::count(m_fullArraySupportedType, key.GetHashCode());
        if (isNew) m_fullArraySupportedType.push_back(key.GetHashCode());
      });
    });
  }
  int count = 0;
  for (const int32_t used : m_fullArraySupportedType) {
    for (const SuperString& key : keys) count += key.GetHashCode() == used;
  }
  return count;
}

Signature::Arguments BaseBinder::GetMethodParameters(std::span<const int> depthPathStart) const {
  return m_boundMembers.at(depthPathStart.front()).GetMethodParameters(depthPathStart.subspan(1));
}

bool BaseBinder::SetKey(ItemKey key) {
  const bool isTaken = BoundMember::SetKeyRecursively(m_boundMembers, key);
  return BoundMember::SetKeyRecursively(GetAdditionalBoundMembers(), key) || isTaken;
}

void BaseBinder::RunAction(int index) const { Read(&ILMVoidReturn::GetLMVoidValue, index); }

void BaseBinder::RunAction(int index, IBindType& handedValue) const {
  IBindType* const dynamicData[] = {&handedValue};
  if (m_boundMembers[index].isBinderParameter()) Read(&ILMVoidReturn::GetLMVoidValue, index, dynamicData);
}

void BaseBinder::RunActions() const {
  const Ref<const BaseBinder> self = this;  // an action may destroy the screen
  for (int i = 0; self && i < std::ssize(m_boundMembers); ++i) RunAction(i);
}

void BaseBinder::Describe(Schema<BaseBinder>& s) {
  s.Fields<&BaseBinder::m_bindings, &BaseBinder::m_objects, &BaseBinder::m_description>();
}

}  // namespace Velk::Corvale::Loomark
