#pragma once
#include "engine/object/Object.h"

#include <string_view>

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// Identifies a changed member: a hash of its interface's full name and its own name. If two members share a hash, a
/// binder only reads once more than necessary.
class SuperString {
public:
  SuperString() = default;
  SuperString(std::string_view value1, std::string_view value2) { SetStringValue(value1, value2); }

  /// Hashes the first 256 bytes of the two texts joined together.
  void SetStringValue(std::string_view value1, std::string_view value2);
  bool hasValue() const { return m_hasValue; }
  int32_t GetHashCode() const { return m_hash; }
  bool operator==(const SuperString&) const = default;

private:
  int32_t m_hash = 0;
  bool m_hasValue = false;
};

}  // namespace Velk::Corvale::Loomark
