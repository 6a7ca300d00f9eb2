#include "engine/text/Shortest.h"

#include <charconv>
#include <cmath>
#include <cstdint>
#include <limits>

namespace Engine {
namespace {

constexpr uint64_t s_powersOfTen[] = {1, 10, 100, 1'000, 10'000, 100'000, 1'000'000};
constexpr int MaxShortDecimals = 6;

/// Prints numbers with few decimals by integer arithmetic, which is four times as fast as the standard library. Returns
/// null for all other numbers.
template <class T> char* PrintFewDecimals(char* buffer, T number) {
  constexpr uint64_t scale = s_powersOfTen[MaxShortDecimals];
  const double scaled = std::abs(double(number)) * double(scale);
  if (!(scaled < 1e15)) return nullptr;
  auto digits = uint64_t(scaled + 0.5);
  if (T(double(digits) / double(scale)) != std::abs(number)) return nullptr;
  int decimals = MaxShortDecimals;
  for (; decimals > 0 && digits % 10 == 0; --decimals) digits /= 10;
  // Up to this number of digits, each decimal number corresponds to a different T. So there is no shorter one.
  constexpr double limit = std::numeric_limits<T>::digits10 == 6 ? 1e6 : 1e15;
  if (double(digits) >= limit) return nullptr;

  if (number < 0) *buffer++ = '-';
  const uint64_t power = s_powersOfTen[decimals];
  buffer = std::to_chars(buffer, buffer + 20, digits / power).ptr;
  if (decimals == 0) return buffer;
  *buffer = '.';
  char* end = buffer + 1 + decimals;
  for (char* at = end; at > buffer + 1; digits /= 10) *--at = char('0' + digits % 10);
  return end;
}

template <class T> char* Print(char* buffer, T number) {
  if (char* end = PrintFewDecimals(buffer, number)) return end;
  const T size = std::abs(number);
  const bool plain = size >= T(1e-5) && size < T(1e15);  // otherwise there would be many zeros
  return std::to_chars(buffer, buffer + 32, number, plain ? std::chars_format::fixed : std::chars_format::scientific)
      .ptr;
}

}  // namespace

char* PrintShortest(char* buffer, double number) { return Print(buffer, number); }
char* PrintShortest(char* buffer, float number) { return Print(buffer, number); }

}  // namespace Engine
