#include "base/utils/IntToStringCache.h"

#include <algorithm>

namespace Zanter {

IntToStringCache::IntToStringCache(int minValue, int maxValue, const Formatter& formatter,
                                   OutOfBoundsBehaviour lowerBound, OutOfBoundsBehaviour upperBound)
    : m_MinValue(minValue),
      m_MaxValue(std::max(minValue, maxValue)),
      m_Cache(size_t(int64_t(m_MaxValue) - m_MinValue + 1)),
      m_LowerBoundBehaviour(lowerBound),
      m_UpperBoundBehaviour(upperBound) {
  RebuildCache(formatter);
}

void IntToStringCache::RebuildCache(const Formatter& formatter) {
  for (size_t i = 0; i < m_Cache.size(); ++i) {
    const int number = int(m_MinValue + int64_t(i));
    m_Cache[i] = formatter ? formatter(number) : std::to_string(number);
  }
}

std::optional<std::string_view> IntToStringCache::GetCachedString(int x) const {
  const int nearest = std::clamp(x, m_MinValue, m_MaxValue);
  const std::string& text = m_Cache[size_t(int64_t(nearest) - m_MinValue)];
  if (x == nearest) return text;
  switch (x < m_MinValue ? m_LowerBoundBehaviour : m_UpperBoundBehaviour) {
    case OutOfBoundsBehaviour::NearestValue: return text;
    case OutOfBoundsBehaviour::Null: return {};
    default: return "";
  }
}

}  // namespace Zanter
