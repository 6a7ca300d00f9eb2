#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace Zanter {

class HighMediumLowCounter;

/// Which statistics of a counter are reported beside its four brackets.
struct TrackerFigures {
  bool m_sum = false, m_minmax = false, m_avgdev = false;
};

/// Writes one flat JSON object into a text that is used again and again, so heartbeats allocate nothing for it. It
/// escapes nothing: names and values are the game's own ids.
class JsonStringBuilder {
public:
  static constexpr int DefaultFloatDecimalPrecision = 2;
  static constexpr std::string_view DefaultStringValue = "?";  // in place of an empty text
  static constexpr int64_t ConversionLimit = 1'000'000'000'000;

  explicit JsonStringBuilder(std::string& container) : m_container(container) {}

  void Start() { m_container = '{'; }
  void End() { m_container += '}'; }
  bool IsEmpty() const { return m_container.size() < 3; }

  void AddString(std::string_view name, std::string_view value, std::string_view namePrefix = {});
  void AddLong(std::string_view name, int64_t value, std::string_view namePrefix = {});
  /// Further decimals are cut off.
  void AddFloat(std::string_view name, float value, std::string_view namePrefix = {},
                int decimals = DefaultFloatDecimalPrecision);
  void AddTracker(const HighMediumLowCounter& tracker, std::string_view namePrefix, TrackerFigures figures,
                  float multiplier = 1);

  // A text that holds a list: "a:3;b:0"
  void AddStringListStart(std::string_view name, std::string_view namePrefix = {});
  void AddStringListElementLong(std::string_view name, int64_t value, bool firstElement);
  void AddStringListElementFloat(std::string_view name, float value, int decimals, bool firstElement);
  void AddStringListEnd() { m_container += '"'; }

  /// The last `decimalShift` digits stand behind the point. What lies beyond the limit is written as 0.
  void AddPairNumber(int64_t value, int decimalShift);
  /// 1.239 with 2 decimals is 123. 0 for what isn't finite.
  static int64_t FloatToShiftedLong(float value, int decimals);

private:
  void AddPairName(std::string_view name, std::string_view namePrefix);
  void AddElementName(std::string_view name, bool firstElement);

  std::string& m_container;
};

}  // namespace Zanter
