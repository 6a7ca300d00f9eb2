#include "base/utils/FormatUtils.h"

#include "engine/text/Format.h"

namespace Zanter {

std::string FormatUtils::FormatTime(std::chrono::seconds time) {
  const int64_t seconds = std::abs(time.count());
  return Engine::Format("{0:00}D {1:00}H {2:00}M {3:00}S", seconds / 86400, seconds / 3600 % 24, seconds / 60 % 60,
                        seconds % 60);
}

std::string FormatUtils::FormatToRoman(int number) {
  static constexpr struct {
    int m_value;
    const char* m_letters;
  } numerals[] = {{1000, "M"}, {900, "CM"}, {500, "D"}, {400, "CD"}, {100, "C"}, {90, "XC"}, {50, "L"},
                  {40, "XL"},  {10, "X"},   {9, "IX"},  {5, "V"},    {4, "IV"},  {1, "I"}};
  std::string roman;
  for (const auto& [value, letters] : numerals) {
    for (; number >= value; number -= value) roman += letters;
  }
  return roman;
}

std::string FormatUtils::FormatRank(int rank) {
  const bool isTeen = rank / 10 % 10 == 1;
  const int last = isTeen ? 0 : rank % 10;
  return std::to_string(rank) + (last == 1 ? "st" : last == 2 ? "nd" : last == 3 ? "rd" : "th");
}

std::string FormatUtils::OnOneLine(std::string text) {
  for (char& c : text) {
    if (uint8_t(c) < ' ' || c == 0x7F) c = ' ';
  }
  return text;
}

}  // namespace Zanter
