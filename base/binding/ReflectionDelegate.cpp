#include "base/binding/ReflectionDelegate.h"

#include "base/binding/DataInterface.h"
#include "engine/log/Log.h"

namespace Velk::Corvale::Loomark {

void ReflectionDelegate::CreateDelegate(std::string_view propertyName, void* ownerObject, const Member& member) {
  const Signature* signature = Signature::Of(member);
  if (!signature) {
    return Log(LogKind::Error, "Unable to find generated delegate type, please try rebuilding generated data");
  }
  if (signature->m_result != m_returnType) return Log(LogKind::Message, "not the same type");
  m_getters.insert_or_assign(std::string(propertyName), Getter{&member, signature, ownerObject});
}

BoundValue ReflectionDelegate::GetValue(std::string_view key, std::span<const BoundValue> parameters) {
  const auto found = m_getters.find(key);
  if (found == m_getters.end()) return {};
  auto& [member, signature, owner, result] = found->second;
  const size_t arity = signature->m_parameters.size();
  if (arity > 0 && parameters.size() != arity) return {};
  return signature->m_invoke(*member, owner, parameters.data(), result);
}

}  // namespace Velk::Corvale::Loomark
