#pragma once
#include "engine/event/Callback.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Zanter {
using namespace Engine;

/// Ready-made texts for a range of integers, so that timers and counters needn't format numbers.
class IntToStringCache {
public:
  /// The text for a number outside the range.
  enum class OutOfBoundsBehaviour { EmptyString, Null, NearestValue };
  using Formatter = Callback<std::string(int)>;

  /// Both limits are inclusive. Without a formatter, the texts are decimal numbers.
  IntToStringCache(int minValue, int maxValue, const Formatter& formatter = {},
                   OutOfBoundsBehaviour lowerBound = OutOfBoundsBehaviour::EmptyString,
                   OutOfBoundsBehaviour upperBound = OutOfBoundsBehaviour::EmptyString);

  void RebuildCache(const Formatter& formatter);
  /// Returns the text of a number. It is valid until the cache is rebuilt.
  std::optional<std::string_view> GetCachedString(int x) const;

private:
  int m_MinValue, m_MaxValue;
  std::vector<std::string> m_Cache;
  OutOfBoundsBehaviour m_LowerBoundBehaviour, m_UpperBoundBehaviour;
};

}  // namespace Zanter
