#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace Zanter {

class HighMediumLowCounter;

/// Selects the statistics of a counter that are reported in addition to its four brackets.
struct TrackerFigures {
  bool m_sum = false, m_minmax = false, m_avgdev = false;
};

/// Writes a flat JSON object into a string that is reused, so that heartbeats don't allocate memory. Names and values
/// aren't escaped, because they are the game's own ids.
class JsonStringBuilder {
public:
  static constexpr int DefaultFloatDecimalPrecision = 2;
  static constexpr std::string_view DefaultStringValue = "?";  // replaces empty strings
  static constexpr int64_t ConversionLimit = 1'000'000'000'000;

  explicit JsonStringBuilder(std::string& container) : m_container(container) {}

  void Start() { m_container = '{'; }
  void End() { m_container += '}'; }
  bool IsEmpty() const { return m_container.size() < 3; }

  void AddString(std::string_view name, std::string_view value, std::string_view namePrefix = {});
  void AddLong(std::string_view name, int64_t value, std::string_view namePrefix = {});
  /// Additional decimals are cut off, not rounded.
  void AddFloat(std::string_view name, float value, std::string_view namePrefix = {},
                int decimals = DefaultFloatDecimalPrecision);
  void AddTracker(const HighMediumLowCounter& tracker, std::string_view namePrefix, TrackerFigures figures,
                  float multiplier = 1);

  // These write a string value that contains a list, such as "a:3;b:0".
  void AddStringListStart(std::string_view name, std::string_view namePrefix = {});
  void AddStringListElementLong(std::string_view name, int64_t value, bool firstElement);
  void AddStringListElementFloat(std::string_view name, float value, int decimals, bool firstElement);
  void AddStringListEnd() { m_container += '"'; }

  /// Writes a fixed-point number: the last `decimalShift` digits of `value` are its decimals. Numbers beyond the limit
  /// are written as 0.
  void AddPairNumber(int64_t value, int decimalShift);
  /// Converts to a fixed-point number: 1.239 with 2 decimals becomes 123. Returns 0 for infinite and NaN values.
  static int64_t FloatToShiftedLong(float value, int decimals);

private:
  void AddPairName(std::string_view name, std::string_view namePrefix);
  void AddElementName(std::string_view name, bool firstElement);

  std::string& m_container;
};

}  // namespace Zanter
