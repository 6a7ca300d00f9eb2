#include "base/binding/BoundMember.h"

namespace Velk::Corvale::Loomark {

std::span<FixedType* const> BoundMember::recursiveFixedTypes() const {
  if (m_recursiveFixedTypes.empty()) {
    Walk([&](const BoundMember& member) {
      if (!member.m_isBinderParameter) m_recursiveFixedTypes.push_back(member.m_fixedType.get());
    });
  }
  return m_recursiveFixedTypes;
}

void BoundMember::Setup(std::string_view interfaceName, std::string_view variableName, Ref<IBaseDataManager> manager) {
  m_interfaceName = interfaceName;
  m_variableName = variableName;
  dataManager = manager;
}

bool BoundMember::SetKeyRecursively(std::span<BoundMember> boundMembers, ItemKey key) {
  bool isTaken = false;
  for (BoundMember& member : boundMembers) {
    isTaken |= SetKeyRecursively(member.m_parameters, key);
    if (member.m_isBinderParameter || !member.m_isKey) continue;
    std::visit(
        [&]<class T>(T value) {
          member.m_fixedType->GenerateIBindType(SuperType::Create<T>());
          member.SetValue(value);
        },
        key);
    isTaken = true;
  }
  return isTaken;
}

BoundValue BoundMember::GetBoxed(SuperType valueType) const {
  if (!m_isBinderParameter) return m_fixedType->GetValue();
  if (!dataManager) return {};
  const Signature::Arguments arguments = GetMethodParameters();
  return dataManager->GetBoxed(valueType, m_variableName, std::span(arguments).first(m_parameters.size()));
}

Signature::Arguments BoundMember::GetMethodParameters(std::span<const int> depthPath) const {
  if (!depthPath.empty()) return m_parameters.at(depthPath.front()).GetMethodParameters(depthPath.subspan(1));
  Signature::Arguments values;
  std::ranges::transform(m_parameters, values.begin(),
                         [](const BoundMember& member) { return member.GetBoxed(member.m_methodParameterType); });
  return values;
}

}  // namespace Velk::Corvale::Loomark
