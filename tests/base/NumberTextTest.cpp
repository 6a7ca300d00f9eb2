#include "base/utils/FormatUtils.h"
#include "base/utils/IntToStringCache.h"
#include "base/utils/SBExtension.h"

#include <gtest/gtest.h>

#include <limits>

using namespace Zanter;

namespace {

TEST(NumberTextTest, AppendsIntegers) {
  std::string text = "x";
  for (const int number : {0, -45, INT_MIN}) SBExtension::AppendNumber(text, number) += ' ';
  EXPECT_EQ(text, "x0 -45 -2147483648 ");
}

TEST(NumberTextTest, AppendsFixedPoint) {
  constexpr float infinity = std::numeric_limits<float>::infinity();
  static constexpr struct {
    float m_number;
    int m_digits;
    const char* m_text;
  } table[] = {
      {65.4f, 3, "65.400"},
      {3.05f, 3, "3.050"},
      {-0.5f, 1, "-0.5"},
      {59.9996f, 3, "59.999"},     // truncated, not rounded
      {59.9999962f, 3, "60.000"},  // the nearest float is 60
      {0.1f, -1, "0.1"},
      {0.00012f, -1, "0.00012"},
      {0, -1, "0."},
      {7, 0, "7."},
      {1234567.75f, 2, "1234567.00"},  // more digits than a float can store
      {-3e10f, 0, "-30000001024."},
      {infinity, 3, "Infinity"},
      {-infinity, 3, "-Infinity"},
      {std::numeric_limits<float>::quiet_NaN(), 3, "NaN"},
  };
  for (const auto& [number, digits, text] : table) {
    std::string sb = "t=";
    EXPECT_EQ(SBExtension::AppendNumber(sb, number, digits), std::string("t=") + text);
  }
}

TEST(NumberTextTest, CacheHandlesNumbersOutsideItsRange) {
  using Behaviour = IntToStringCache::OutOfBoundsBehaviour;
  IntToStringCache cache(0, 10, {}, Behaviour::Null, Behaviour::NearestValue);
  EXPECT_EQ(cache.GetCachedString(7), "7");
  EXPECT_EQ(cache.GetCachedString(25), "10");
  EXPECT_EQ(cache.GetCachedString(-1), std::nullopt);
  cache.RebuildCache([](int number) { return std::to_string(number) + " m"; });
  EXPECT_EQ(cache.GetCachedString(25), "10 m");
  EXPECT_EQ(IntToStringCache(-3, -1).GetCachedString(0), "");
  EXPECT_EQ(IntToStringCache(INT_MAX - 1, INT_MAX).GetCachedString(INT_MAX), "2147483647");
}

TEST(NumberTextTest, FormatsTimesLevelsAndRanks) {
  using namespace std::chrono_literals;
  EXPECT_EQ(FormatUtils::FormatTime(26h + 3min + 4s), "01D 02H 03M 04S");
  EXPECT_EQ(FormatUtils::FormatToRoman(1994), "MCMXCIV");
  EXPECT_EQ(FormatUtils::FormatToRoman(-3), "");
  EXPECT_EQ(FormatUtils::OnOneLine("a\r\nÄ\x7F"), "a  Ä ");
  std::string ranks;
  for (const int rank : {1, 2, 3, 4, 11, 12, 21, 113}) ranks += FormatUtils::FormatRank(rank) + " ";
  EXPECT_EQ(ranks, "1st 2nd 3rd 4th 11th 12th 21st 113th ");
}

}  // namespace
