#include "client/game/telemetry/events/JsonStringBuilder.h"

#include "base/logging/Logs.h"
#include "client/game/telemetry/metrics/PerformanceMetrics.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace Zanter {

void JsonStringBuilder::AddPairName(std::string_view name, std::string_view namePrefix) {
  m_container.append(IsEmpty() ? "\"" : ",\"").append(namePrefix).append(name).append("\":");
}

void JsonStringBuilder::AddString(std::string_view name, std::string_view value, std::string_view namePrefix) {
  AddPairName(name, namePrefix);
  m_container.append("\"").append(value.empty() ? DefaultStringValue : value).append("\"");
}

void JsonStringBuilder::AddLong(std::string_view name, int64_t value, std::string_view namePrefix) {
  AddPairName(name, namePrefix);
  AddPairNumber(value, 0);
}

void JsonStringBuilder::AddFloat(std::string_view name, float value, std::string_view namePrefix, int decimals) {
  AddPairName(name, namePrefix);
  AddPairNumber(FloatToShiftedLong(value, decimals), decimals);
}

void JsonStringBuilder::AddTracker(const HighMediumLowCounter& tracker, std::string_view namePrefix,
                                   TrackerFigures figures, float multiplier) {
  if (figures.m_sum) AddFloat("sum", float(tracker.RollingAverage().Sum() * double(multiplier)), namePrefix);
  if (figures.m_minmax) {
    AddFloat("max", tracker.Max() * multiplier, namePrefix);
    AddFloat("min", tracker.Min() * multiplier, namePrefix);
  }
  if (figures.m_avgdev) {
    AddFloat("avg", tracker.RollingAverage().Average() * multiplier, namePrefix);
    AddFloat("stddev", tracker.RollingAverage().StdDeviation() * multiplier, namePrefix);
  }
  for (const auto& [name, count] : tracker.Brackets()) AddLong(name, count, namePrefix);
}

void JsonStringBuilder::AddStringListStart(std::string_view name, std::string_view namePrefix) {
  AddPairName(name, namePrefix);
  m_container += '"';
}

void JsonStringBuilder::AddElementName(std::string_view name, bool firstElement) {
  m_container.append(firstElement ? "" : ";").append(name).append(":");
}

void JsonStringBuilder::AddStringListElementLong(std::string_view name, int64_t value, bool firstElement) {
  AddElementName(name, firstElement);
  AddPairNumber(value, 0);
}

void JsonStringBuilder::AddStringListElementFloat(std::string_view name, float value, int decimals, bool firstElement) {
  AddElementName(name, firstElement);
  AddPairNumber(FloatToShiftedLong(value, decimals), decimals);
}

int64_t JsonStringBuilder::FloatToShiftedLong(float value, int decimals) {
  constexpr auto Limit = double(ConversionLimit);
  return std::isfinite(value) ? int64_t(std::clamp(std::pow(10.0, decimals) * double(value), -Limit, Limit)) : 0;
}

void JsonStringBuilder::AddPairNumber(int64_t value, int decimalShift) {
  if (value <= -ConversionLimit || value >= ConversionLimit) {
    Logs::LogWarning(Logs::Cat::ANALYTICS, "Unable to record a very large number.");
    m_container += decimalShift > 0 ? "0.0" : "0";
    return;
  }
  if (value < 0) m_container += '-';
  char digits[20];
  const auto count = int(std::to_chars(digits, std::end(digits), std::abs(value)).ptr - digits);
  m_container.append(size_t(std::max(0, decimalShift + 1 - count)), '0').append(digits, size_t(count));
  if (decimalShift > 0) m_container.insert(m_container.end() - decimalShift, '.');
}

}  // namespace Zanter
