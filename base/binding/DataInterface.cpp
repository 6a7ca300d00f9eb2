#include "base/binding/DataInterface.h"

#include <typeindex>

namespace Velk::Corvale::Loomark {
namespace {

std::unordered_map<std::type_index, Signature>& Signatures() {
  // The map is never destroyed, like the types themselves.
  static auto& signatures = *new std::unordered_map<std::type_index, Signature>;
  return signatures;
}

}  // namespace

void Signature::Add(const std::type_info& function, Signature signature) {
  Signatures().try_emplace(function, std::move(signature));
}

const Signature* Signature::Of(const Member& member) {
  const auto found = Signatures().find(*member.m_function.m_signature);
  return found == Signatures().end() ? nullptr : &found->second;
}

}  // namespace Velk::Corvale::Loomark
