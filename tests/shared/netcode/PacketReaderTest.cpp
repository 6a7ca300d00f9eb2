#include "shared/netcode/codec/ZanterMessageData.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Zanter;

namespace {

enum class Phase : int32_t { Wait, Play, End };

/// Each case contains a value that a hostile peer could send. The reader must reject it without harm.
TEST(PacketReaderTest, RejectsInvalidLengthsAndCounts) {
  Buffer bytes;
  std::vector<int32_t> list;
  int32_t count = 0;
  struct Case {
    const char* m_name;
    std::function<void(ZanterPacketWriter&)> m_write;
    std::function<void(ZanterPacketReader&)> m_read;
  } const cases[] = {
      {"negative length", [](auto& p) { p.WriteInt(-1); }, [&](auto& p) { p.SerializeBytes(bytes); }},
      {"huge length", [](auto& p) { p.WriteInt(INT32_MAX); }, [&](auto& p) { p.SerializeBytes(bytes); }},
      {"one byte too many", [](auto& p) { p.WriteInt(2), p.WriteByte(1); }, [&](auto& p) { p.SerializeBytes(bytes); }},
      {"negative count", [](auto& p) { p.WriteInt(-5); }, [&](auto& p) { p.SerializeListInt(list); }},
      {"a list of 256", [](auto& p) { p.WriteInt(256), p.WriteBytes(Buffer(256)); },
       [&](auto& p) { p.SerializeListInt(list); }},
      {"more than there is room for", [](auto& p) { p.Write(5, 21), p.Write(32, 0); },
       [&](auto& p) {
         p.SerializeCount(count, {0, 20});
       }},
      {"a code without a value", [](auto& p) { p.Write(7, 121); },
       [&](auto& p) {
         p.SerializeInt(count, {0, 120});
       }},
      {"nothing left", [](auto&) {}, [&](auto& p) { p.SerializeInt(count); }},
  };
  for (const Case& attempt : cases) {
    ZanterPacketWriter writer(8);
    attempt.m_write(writer);
    ZanterPacketReader reader(8);
    reader.Unpack(writer.Pack());
    attempt.m_read(reader);
    EXPECT_TRUE(reader.HasOverrun()) << attempt.m_name;
    EXPECT_LT(bytes.capacity() + list.capacity(), 300u) << attempt.m_name << ": room was made for it";
  }
}

TEST(PacketReaderTest, ReadsOnlyKnownEnumeratorsAndFiniteNumbers) {
  ZanterPacketWriter writer(8);
  writer.Write(2, 3);
  writer.Write(2, 3);
  writer.SerializeEnum(Phase::End);
  writer.SerializeFloat(std::numeric_limits<float>::infinity());
  writer.SerializeFloat(std::nanf(""));
  writer.SerializeFloat(1e30f);

  ZanterPacketReader reader(8);
  reader.Unpack(writer.Pack());
  Phase kept = Phase::Play, replaced = Phase::Play, known = Phase::Play;
  float infinite = 1, noNumber = 1, large = 1;
  const LogCapture log;
  reader.SerializeEnum(kept);
  reader.SerializeEnum(replaced, Phase::Wait);
  reader.SerializeEnum(known);
  reader.SerializeFloat(infinite);
  reader.SerializeFloat(noNumber);
  reader.SerializeFloat(large);
  EXPECT_EQ(kept, Phase::Play);
  EXPECT_EQ(replaced, Phase::Wait);
  EXPECT_EQ(known, Phase::End);
  EXPECT_THAT(log.Lines(), testing::HasSubstr("3 is no value of Phase"));
  EXPECT_EQ(infinite, 0);
  EXPECT_EQ(noNumber, 0);
  EXPECT_EQ(large, 1e30f);
  EXPECT_TRUE(reader.IsFinished() && !reader.HasOverrun());
}

TEST(PacketReaderTest, ReadsAListIntoALongerOne) {
  ZanterPacketWriter writer(8);
  std::vector<int32_t> sent{7, -3}, got{1, 2, 3, 4};
  writer.SerializeListInt(sent);
  ZanterPacketReader reader(8);
  reader.Unpack(writer.Pack());
  reader.SerializeListInt(got);
  EXPECT_EQ(got, sent);
}

TEST(PacketReaderTest, PositionsAreQuantizedToTheArenasRange) {
  const PositionRanges arena = PositionRanges::OfArena("Court", Bounds{{-20, 0, -30}, {20, 10, 30}});
  ZanterPacketWriter writer(8, {arena});
  Vec3 sent{12.34f, 99, -5}, got;
  writer.SerializePosition(sent);
  EXPECT_EQ(writer.PackedBits(), 3 + 12 + 10 + 13);
  ZanterPacketReader reader(8, {arena});
  reader.Unpack(writer.Pack());
  reader.SerializePosition(got);
  EXPECT_NEAR(got.x, 12.34f, 0.005f);
  EXPECT_NEAR(got.y, 10, 0.005f) << "nobody leaves the arena";
  EXPECT_NEAR(got.z, -5, 0.005f);

  const LogCapture log;
  EXPECT_FALSE(PositionRanges::OfArena("Void", {}).Float_Position_X);
  EXPECT_THAT(log.Lines(), testing::HasSubstr("Arena(Void) loaded without any bandwidth optimizations for position."));
}

}  // namespace
