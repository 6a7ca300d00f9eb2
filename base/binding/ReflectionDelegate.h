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

/// A data manager's getters of one result type, by name. The compiled table is the faster way to the same members.
class ReflectionDelegate {
public:
  explicit ReflectionDelegate(SuperType returnType) : m_returnType(returnType) {}

  /// `ownerObject` is the manager, seen as the interface that lists the member. Replaces a getter of the same name.
  void CreateDelegate(std::string_view propertyName, void* ownerObject, const Member& member);
  /// None for an unknown name or the wrong number of parameters; a member that takes none ignores them. A text lasts
  /// until the member is read again.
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
