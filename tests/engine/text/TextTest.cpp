#include "engine/text/Format.h"
#include "engine/text/LocalTime.h"
#include "engine/text/Pattern.h"
#include "engine/text/Utf8.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <limits>
#include <random>

using namespace Engine;

namespace {

constexpr double infinity = std::numeric_limits<double>::infinity();

enum class Fruit { Apple, Pear = 7 };

struct Score {
  int m_own, m_other;
  std::string ToString() const { return Format("{0}:{1}", m_own, m_other); }
};

TEST(TextTest, FormatsPlaceholders) {
  using namespace std::chrono;
  const double nan = std::nan("");
  const auto date = sys_days(2024y / March / 5) + 14h + 7min + 9s + 250ms;
  const struct {
    std::string m_expected, m_shown;
  } table[] = {
      // placeholders
      {"GS     - Pear", Format("{0,-6} - {1}", "GS", Fruit::Pear)},
      {"b, a, b", Format("{1}, {0}, {1}", 'a', std::string("b"))},
      {"[  ü][é  ]", Format("[{0,3}][{1, -3}]", "ü", "é")},
      {"3:1 True False", Format("{0} {1} {2}", Score{3, 1}, true, false)},
      {"[   3:1]", Format("[{0,6}]", Score{3, 1})},
      {"1 {2} {0} }x", Format("{0} {2} {{0}} }x", 1, 2)},
      {"{} {a} {0,} {0;1} {-1} {0,1000} {0", Format("{} {a} {0,} {0;1} {-1} {0,1000} {0", 5)},
      {"{0}", Format("{0}")},
      {"", Format("{0}", static_cast<const char*>(nullptr))},
      // integers
      {"007 -7 +5", Format("{0:D3} {1} +{2:d}", 7, -7, 5u)},
      {"-00001", Format("{0:00000}", -1)},
      {"FF 00ff FFFFFFFE fe", Format("{0:X} {0:x4} {1:X} {2:x}", 255, -2, int8_t(-2))},
      {"18446744073709551615 -9223372036854775808", Format("{0} {1}", UINT64_MAX, INT64_MIN)},
      {"1,234,567.00 -1,000 999", Format("{0:N} {1:N0} {2:N0}", 1234567, -1000, 999)},
      {"7 00 Pear", Format("{0:D} {1:00} {0}", Fruit::Pear, 0)},
      {"3", Format("{0}", Fruit(3))},
      // others
      {"0.1 0.1 16777216 1e+20 -2.5 1e-07", Format("{0} {1} {2} {3} {4} {5}", 0.1, 0.1f, 16777216.f, 1e20, -2.5, 1e-7)},
      {"3.14 3.1 3", Format("{0:F} {0:f1} {0:F0}", 3.14159)},
      {"30.52 00.5 .5 5", Format("{0:0#.##} {1:00.0} {1:#.#} {2:0.##}", 30.517578125, 0.5, 5.0)},
      {"12 KB, 1,234.5", Format("{0:0 KB}, {1:#,##0.0}", 12.3, 1234.5)},
      {"0 2 2 0.2 0.12", Format("{0:F0} {1:F0} {2:F0} {3:F1} {4:F2}", 0.5, 1.5, 2.5, 0.25f, 0.125)},
      {"0 0.0 0.00 0", Format("{0} {0:F1} {1:F2} {2:0.#}", -0.0, -0.001, -0.04f)},
      {"NaN -Infinity Infinity", Format("{0} {1} {2:F1}", nan, -infinity, infinity)},
      {"1.5 2", Format("{0:?} {1:Q7}", 1.5, 2)},
      // dates
      {"2024-03-05 02-07-09-25", Format("{0:yyyy-MM-dd hh-mm-ss-ff}", date)},
      {"20240305T140709Z", Format("{0:yyyyMMddTHHmmssZ}", date)},
      {"24_3 M 2024-03-05 14:07:09", Format("{0:yy'_'M' M'} {0}", date)},
      {"1969-12-31 12", Format("{0:yyyy-MM-dd hh}", sys_seconds(-1h * 12))},
  };
  for (const auto& [expected, shown] : table) EXPECT_EQ(shown, expected);
  EXPECT_EQ(Format("{0:F99}", std::numeric_limits<double>::max()).size(), 309u + 1 + 99);
  EXPECT_EQ(Format("{0}{0,999}", std::string(700, 'x')),
            std::string(700, 'x') + std::string(299, ' ') + std::string(700, 'x'));
}

TEST(TextTest, DecimalsAreRoundedExactly) {
  std::mt19937_64 random(1);
  for (int i = 0; i < 50'000; ++i) {
    const int decimals = int(random() % 8);
    const double scale = std::pow(10., double(random() % 20) - 3);
    double value = double(random() % 1'000'000) / 1024 * scale;  // many values are halfway between two results
    if (i % 2) value = std::nextafter(std::round(value) + 0.5, i % 4 == 1 ? 0 : infinity);  // values next to these
    char expected[64];
    std::snprintf(expected, sizeof expected, "%.*f", decimals, value);
    ASSERT_EQ(Format(Format("{{0:F{0}}}", decimals), value), expected);
  }
}

TEST(TextTest, LocalTimeUsesTheTimeZoneOfTheDevice) {
  const std::string before = std::getenv("TZ") ? std::getenv("TZ") : "";
  setenv("TZ", "TEST-02:30", 1);
  tzset();
  EXPECT_EQ(Format("{0}", ToLocalTime(std::chrono::sys_days(std::chrono::year(2024) / 3 / 5))), "2024-03-05 02:30:00");
  before.empty() ? unsetenv("TZ") : setenv("TZ", before.c_str(), 1);
  tzset();
}

TEST(TextTest, TruncatesBetweenCharacters) {
  char buffer[8];
  EXPECT_EQ(FormatTo(buffer, "{0}-{1}", "abc", 12), "abc-12");
  EXPECT_EQ(FormatTo(buffer, "abcdef{0}!", "€"), "abcdef");
  EXPECT_EQ(FormatTo(buffer, "{0,12}", 5), "        ");
  EXPECT_EQ(FormatTo({}, "{0}", 5), "");
}

TEST(TextTest, StoredArgumentsOwnTheirTexts) {
  char memory[12];
  std::span<char> buffer = memory;
  FormatArgument kept[3];
  {
    std::string text = "Ann";
    Score score{3, 1};
    kept[0] = text;
    kept[1] = score;
    kept[2] = 2.5f;
    for (FormatArgument& argument : kept) EXPECT_TRUE(argument.StoreIn(buffer));
    text = "Bob";
    score = {0, 0};
  }
  EXPECT_EQ(FormatAll("{0} {1} {2:F2}", kept), "Ann 3:1 2.50");
  FormatArgument large = "much too large";
  EXPECT_FALSE(large.StoreIn(buffer));
  EXPECT_EQ(buffer.size(), sizeof memory - 6);
}

TEST(TextTest, CountsAndCutsCharacters) {
  const std::string text = "aé€😀";  // characters of 1, 2, 3 and 4 bytes
  EXPECT_EQ(CountCharacters(text), 4u);
  EXPECT_EQ(CountUnits(text), 5u);
  const struct {
    size_t m_count;
    std::string_view m_characters, m_units, m_bytes;
  } table[] = {{0, "", "", ""},       {2, "aé", "aé", "a"},   {3, "aé€", "aé€", "aé"}, {4, text, "aé€", "aé"},
               {5, text, text, "aé"}, {9, text, text, "aé€"}, {10, text, text, text}};
  for (const auto& [count, characters, units, bytes] : table) {
    EXPECT_EQ(FirstCharacters(text, count), characters) << count;
    EXPECT_EQ(FirstUnits(text, count), units) << count;
    EXPECT_EQ(FirstBytes(text, count), bytes) << count;
  }
}

TEST(TextTest, InvalidBytesReadAsReplacementCharacters) {
  const struct {
    std::string_view m_bytes;
    std::u32string m_characters;
  } table[] = {{"a\xC3", U"a\uFFFD"},
               {"\x80z", U"\uFFFDz"},
               {"\xC0\x80", U"\uFFFD\uFFFD"},                      // an overlong encoding
               {"\xED\xA0\x80", U"\uFFFD\uFFFD\uFFFD"},            // half of a surrogate pair
               {"\xF4\x90\x80\x80", U"\uFFFD\uFFFD\uFFFD\uFFFD"},  // beyond the last valid character
               {"\xE2\x82!", U"\uFFFD\uFFFD!"}};
  for (const auto& [bytes, characters] : table) {
    std::u32string read;
    for (std::string_view rest = bytes; !rest.empty();) read += TakeCharacter(rest);
    EXPECT_EQ(read, characters);
    EXPECT_FALSE(IsUtf8(bytes));
    EXPECT_EQ(CountCharacters(bytes), characters.size());
  }
  std::string written;
  for (const char32_t character : {U'a', U'é', U'€', U'😀', char32_t(0xD800)}) AppendCharacter(written, character);
  EXPECT_TRUE(IsUtf8(written));
  EXPECT_EQ(written, "aé€😀\uFFFD");
}

TEST(TextTest, PatternsFindAMatchAndItsGroups) {
  const Pattern version("CL_?([0-9]+)_B.?([a-zA-Z0-9]+)(x)?");
  using Parts = std::vector<std::string_view>;
  EXPECT_EQ(version.Find("main CL_123_BCL77 CL5_B6"), (Parts{"CL_123_BCL77", "123", "L77", ""}));
  EXPECT_EQ(version.Find("main"), Parts());
  EXPECT_TRUE(version.IsIn("main CL5_B67"));
  EXPECT_FALSE(Pattern("^é$").IsIn("éé"));
  const Pattern wrong("(?<=a)b");
  EXPECT_FALSE(wrong || wrong.IsIn("ab"));
}

}  // namespace
