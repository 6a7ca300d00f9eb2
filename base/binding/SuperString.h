#pragma once
#include "engine/object/Object.h"

#include <string_view>

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// The key of a change: a hash of an interface's full name and a member's name. Two keys that collide only cost a
/// read too many.
class SuperString {
public:
  SuperString() = default;
  SuperString(std::string_view value1, std::string_view value2) { SetStringValue(value1, value2); }

  /// The two count as one text, of which the first 256 bytes are hashed.
  void SetStringValue(std::string_view value1, std::string_view value2);
  bool hasValue() const { return m_hasValue; }
  int32_t GetHashCode() const { return m_hash; }
  bool operator==(const SuperString&) const = default;

private:
  int32_t m_hash = 0;
  bool m_hasValue = false;
};

}  // namespace Velk::Corvale::Loomark
