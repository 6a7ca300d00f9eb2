#pragma once
#include "base/binding/BoundValue.h"

#include <map>
#include <span>

namespace Engine {
struct Member;
}

namespace Velk::Corvale::Loomark {
using namespace Engine;

struct Signature;

/// A data manager's getters for members of one result type, by name. The compiled table reads the same members faster.
class ReflectionDelegate {
public:
  explicit ReflectionDelegate(SuperType returnType) : m_returnType(returnType) {}

  /// `ownerObject` is the manager, cast to the interface that declares the member. Replaces a getter of the same name.
  void CreateDelegate(std::string_view propertyName, void* ownerObject, const Member& member);
  /// Returns an empty value if the name is unknown or the number of parameters is wrong. A member without parameters
  /// ignores them. A returned text is valid until the member is read again.
  BoundValue GetValue(std::string_view key, std::span<const BoundValue> parameters);

private:
  struct Getter {
    const Member* m_member;
    const Signature* m_signature;
    void* m_owner;
    ResultBuffer m_result;
  };
  SuperType m_returnType;
  std::map<std::string, Getter, std::less<>> m_getters;
};

}  // namespace Velk::Corvale::Loomark
