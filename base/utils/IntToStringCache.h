#pragma once
#include "engine/event/Call.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Zanter {
using namespace Engine;

/// The texts of a range of whole numbers, made once: timers and counters only look them up.
class IntToStringCache {
public:
  /// What a number outside of the range shows.
  enum class OutOfBoundsBehaviour { EmptyString, Null, NearestValue };
  using Formatter = Call<std::string(int)>;

  /// Both ends belong to the range. Without a formatter the texts are plain decimal numbers.
  IntToStringCache(int minValue, int maxValue, const Formatter& formatter = {},
                   OutOfBoundsBehaviour lowerBound = OutOfBoundsBehaviour::EmptyString,
                   OutOfBoundsBehaviour upperBound = OutOfBoundsBehaviour::EmptyString);

  void RebuildCache(const Formatter& formatter);
  /// The text lives until the cache is rebuilt.
  std::optional<std::string_view> GetCachedString(int x) const;

private:
  int m_MinValue, m_MaxValue;
  std::vector<std::string> m_Cache;
  OutOfBoundsBehaviour m_LowerBoundBehaviour, m_UpperBoundBehaviour;
};

}  // namespace Zanter
