#include "base/utils/SBExtension.h"

#include "engine/text/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <string_view>

namespace Zanter {
namespace {

/// Number of digits to which a float is exact.
constexpr int SignificantDigits = 7;

/// Returns a positive number with this many digits, such as "65.40000" or "1234567". Larger numbers keep their whole
/// integer part.
std::string_view Print(float number, char (&buffer)[64]) {
  int decimals = 0;
  if (number < 1e6f) {
    *std::to_chars(buffer, std::end(buffer), number, std::chars_format::scientific, SignificantDigits - 1).ptr = 0;
    const int exponent = std::atoi(buffer + SignificantDigits + 2);  // after "6.540000e"
    decimals = SignificantDigits - 1 - exponent;
  } else {
    number = std::trunc(number);
  }
  return {buffer, std::to_chars(buffer, std::end(buffer), number, std::chars_format::fixed, decimals).ptr};
}

}  // namespace

std::string& SBExtension::AppendNumber(std::string& sb, int number) {
  char buffer[16];
  return sb.append(buffer, std::to_chars(buffer, std::end(buffer), number).ptr);
}

std::string& SBExtension::AppendNumber(std::string& sb, float number, int digits) {
  char buffer[64];
  if (!std::isfinite(number)) return sb += Engine::FormatTo(buffer, "{0}", number);

  if (number < 0) sb += '-';
  const std::string_view text = Print(std::abs(number), buffer);
  const size_t point = std::min(text.find('.'), text.size());
  std::string_view decimals = text.substr(std::min(point + 1, text.size()));
  decimals = digits < 0 ? decimals.substr(0, decimals.find_last_not_of('0') + 1) : decimals.substr(0, size_t(digits));
  sb += text.substr(0, point);
  sb += '.';
  sb += decimals;
  if (digits > int(decimals.size())) sb.append(size_t(digits) - decimals.size(), '0');
  return sb;
}

int SBExtension::GetDecimalPlaces(float n) {
  std::string text;
  const size_t point = AppendNumber(text, n).find('.');
  return point == text.npos ? 0 : int(text.size() - point - 1);
}

void SBExtension::Swap(std::string& sb, size_t startIndex, size_t endIndex) {
  if (startIndex < endIndex) std::reverse(&sb.at(startIndex), &sb.at(endIndex) + 1);
}

void SBExtension::ZeroPading(std::string& sb, int digits, int intDecimals) {
  for (; intDecimals != 0; intDecimals /= 10) --digits;
  if (digits > 0) sb.append(size_t(digits), '0');
}

}  // namespace Zanter
