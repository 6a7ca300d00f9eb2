#include "engine/text/Shortest.h"

#include <charconv>
#include <cmath>
#include <cstdint>
#include <limits>

namespace Engine {
namespace {

constexpr uint64_t s_powersOfTen[] = {1, 10, 100, 1'000, 10'000, 100'000, 1'000'000};
constexpr int MostShortDecimals = 6;

/// Prints numbers with few decimals by integer arithmetic, which is four times as fast as the standard library. Returns
/// null for all other numbers.
template <class T> char* PrintFewDecimals(char* room, T number) {
  constexpr uint64_t scale = s_powersOfTen[MostShortDecimals];
  const double scaled = std::abs(double(number)) * double(scale);
  if (!(scaled < 1e15)) return nullptr;
  auto digits = uint64_t(scaled + 0.5);
  if (T(double(digits) / double(scale)) != std::abs(number)) return nullptr;
  int decimals = MostShortDecimals;
  for (; decimals > 0 && digits % 10 == 0; --decimals) digits /= 10;
  // Up to this number of digits, each decimal number corresponds to a different T. So there is no shorter one.
  constexpr double most = std::numeric_limits<T>::digits10 == 6 ? 1e6 : 1e15;
  if (double(digits) >= most) return nullptr;

  if (number < 0) *room++ = '-';
  const uint64_t power = s_powersOfTen[decimals];
  room = std::to_chars(room, room + 20, digits / power).ptr;
  if (decimals == 0) return room;
  *room = '.';
  char* end = room + 1 + decimals;
  for (char* at = end; at > room + 1; digits /= 10) *--at = char('0' + digits % 10);
  return end;
}

template <class T> char* Print(char* room, T number) {
  if (char* end = PrintFewDecimals(room, number)) return end;
  const T size = std::abs(number);
  const bool plain = size >= T(1e-5) && size < T(1e15);  // otherwise there would be many zeros
  return std::to_chars(room, room + 32, number, plain ? std::chars_format::fixed : std::chars_format::scientific).ptr;
}

}  // namespace

char* PrintShortest(char* room, double number) { return Print(room, number); }
char* PrintShortest(char* room, float number) { return Print(room, number); }

}  // namespace Engine
