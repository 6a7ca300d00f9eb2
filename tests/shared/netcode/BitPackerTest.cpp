#include "shared/netcode/codec/BitCollections.h"
#include "shared/netcode/codec/BitPacker.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <random>

using namespace YrvoBandwidthOptimizer::BitPacking;
using testing::ElementsAre;

namespace {

BitPacker Unpacked(Engine::Buffer bytes) {
  BitPacker packer;
  packer.Unpack(bytes);
  return packer;
}

/// One function writes a value. The other one reads the next value, and returns true if it is the same.
struct Kind {
  void (*m_write)(BitPacker& packer, uint64_t value);
  bool (*m_isNext)(BitPacker& packer, uint64_t value);
};
const Kind s_kinds[] = {
    {[](BitPacker& p, uint64_t v) { p.Write(int(v % 33), uint32_t(v)); },
     [](BitPacker& p, uint64_t v) { return p.Read(int(v % 33)) == (v & ((uint64_t(1) << v % 33) - 1)); }},
    {[](BitPacker& p, uint64_t v) { p.WriteUInt(uint32_t(v)); },
     [](BitPacker& p, uint64_t v) { return p.ReadUInt() == uint32_t(v); }},
    {[](BitPacker& p, uint64_t v) { p.WriteInt(int32_t(v)); },
     [](BitPacker& p, uint64_t v) { return p.Peek(&BitPacker::ReadInt) == int32_t(v) && p.ReadInt() == int32_t(v); }},
    {[](BitPacker& p, uint64_t v) { p.WriteULong(v); }, [](BitPacker& p, uint64_t v) { return p.ReadULong() == v; }},
    {[](BitPacker& p, uint64_t v) { p.WriteLong(int64_t(v)); },
     [](BitPacker& p, uint64_t v) { return p.ReadLong() == int64_t(v); }},
    {[](BitPacker& p, uint64_t v) { p.WriteDouble(double(v)); },
     [](BitPacker& p, uint64_t v) { return p.ReadDouble() == double(v); }},
    {[](BitPacker& p, uint64_t v) { p.WriteStringUTF8(std::string(v % 20, char('a' + v % 26))); },
     [](BitPacker& p, uint64_t v) {
       std::string text;
       p.ReadString(text);
       return text == std::string(v % 20, char('a' + v % 26));
     }},
};

TEST(BitPackerTest, ReadsWhatItHasWritten) {
  std::mt19937_64 random(1);
  for (int round = 0; round < 200; ++round) {
    std::vector<std::pair<const Kind*, uint64_t>> fields;
    for (int i = 0; i < 100; ++i)
      fields.emplace_back(&s_kinds[random() % std::size(s_kinds)], random() >> random() % 64);

    BitPacker packer(1);
    for (const auto& [kind, value] : fields) kind->m_write(packer, value);
    const int bits = packer.PackedBits();
    packer.Unpack(packer.Pack());
    ASSERT_EQ(packer.WritePos(), bits);
    for (const auto& [kind, value] : fields) ASSERT_TRUE(kind->m_isNext(packer, value)) << value;
    EXPECT_TRUE(packer.IsFinished() && !packer.HasOverrun());
  }
}

TEST(BitPackerTest, PacksAnUnpackedStreamToTheSameBytes) {
  for (const Engine::Buffer& bytes :
       {Engine::Buffer{1}, {0xBF, 1}, {1, 2, 3, 4, 5, 6, 7, 0x80}, Engine::Buffer(99, 7)}) {
    EXPECT_EQ(Unpacked(bytes).Pack(), bytes);
  }
}

TEST(BitPackerTest, ReportsATooSmallBuffer) {
  BitPacker packer;
  packer.Write(31, 5);
  Engine::Buffer room(size_t(packer.RequiredSizeForNonAllocPacking()));
  BitPacker same = packer;
  EXPECT_EQ(same.PackNonAlloc({room.data(), room.size() - 1}), -1);
  EXPECT_EQ(packer.PackNonAlloc(room), 4);
  EXPECT_THAT(room, ElementsAre(5, 0, 0, 0x80, 0, 0, 0, 0));
}

TEST(BitPackerTest, ReadsZerosPastTheEndAndSetsTheOverrunFlag) {
  BitPacker packer = Unpacked({0xFF, 0x0F});  // 11 bits
  EXPECT_EQ(packer.Peek(8, 8), 7u);
  EXPECT_EQ(packer.Read(8), 0xFFu);
  EXPECT_FALSE(packer.HasOverrun());
  EXPECT_EQ(packer.Read(4), 0u);
  EXPECT_TRUE(packer.HasOverrun());
  EXPECT_EQ(packer.Read(1), 0u) << "nothing more can be read";

  EXPECT_TRUE(Unpacked({}).HasOverrun());
  EXPECT_TRUE(Unpacked({0}).HasOverrun()) << "there is no stop bit";
  EXPECT_EQ(Unpacked({1, 2, 0}).WritePos(), 15);
  EXPECT_FALSE(Unpacked({1}).HasOverrun());
}

TEST(BitPackerTest, LimitsTheLengthOfVarints) {
  BitPacker packer = Unpacked(Engine::Buffer(20, 0xFF));
  EXPECT_EQ(packer.ReadUInt(), 0xFFFFFFFF);
  EXPECT_EQ(packer.ReadPos(), 40);
  EXPECT_EQ(packer.ReadULong(), ~uint64_t(0));
  EXPECT_EQ(packer.ReadPos(), 120);
}

TEST(BitPackerTest, RejectsInvalidStringLengths) {
  const auto read = [](auto write) {
    BitPacker packer;
    write(packer);
    std::string text = "before";
    packer.ReadString(text);
    return packer.HasOverrun() ? "refused" : text;
  };
  EXPECT_EQ(read([](BitPacker& p) { p.WriteUInt(0xFFFFFFFF); }), "refused");
  EXPECT_EQ(read([](BitPacker& p) { p.WriteStringUTF8(std::string(1025, 'x')); }), "refused");
  EXPECT_EQ(read([](BitPacker& p) { p.WriteStringUTF8(std::string(1024, 'x')); }), std::string(1024, 'x'));
  EXPECT_EQ(read([](BitPacker& p) { p.WriteStringUTF8("a\xFFz"); }), "a\xEF\xBF\xBDz");
  EXPECT_EQ(read([](BitPacker& p) { p.WriteStringASCII("Zoé"); }), "Zo?");
}

TEST(BitPackerTest, OverwritesWrittenBits) {
  BitPacker packer;
  for (int i = 0; i < 4; ++i) packer.Write(32, 0xFFFFFFFF);
  packer.Insert(60, 8, 0xA5);
  EXPECT_EQ(packer.PeekAt(60, 8), 0xA5u);
  EXPECT_EQ(packer.PeekAt(52, 8), 0xFFu);
  EXPECT_EQ(packer.PeekAt(68, 8), 0xFFu);
  packer.RewindTo(30);
  packer.Write(2, 0);
  EXPECT_EQ(packer.Read(32), 0x3FFFFFFFu) << "what was dropped leaves no trace";
  packer.Write(33, 1);
  EXPECT_EQ(packer.PackedBits(), 32) << "one call takes 32 bits at most";
}

struct Blob {
  size_t m_size = 0;
  void Serialize(BitPacker& packer) {
    packer.WriteUInt(uint32_t(m_size));
    packer.WriteBytes(Engine::Buffer(m_size, 0xEE));
  }
  void Deserialize(BitPacker& packer) {
    Engine::Buffer bytes(packer.ReadUInt() % 1000);
    packer.ReadBytes(bytes);
    m_size = bytes.size();
  }
};

TEST(BitPackerTest, WritesAsManyElementsAsFit) {
  const auto sizes = [](BitPacker packer) {
    std::vector<size_t> found;
    for (const Blob& blob : ReadAll<Blob>(packer)) found.push_back(blob.m_size);
    EXPECT_TRUE(packer.IsFinished());
    return found;
  };
  std::vector<Blob> blobs{{3}, {50}, {4}, {5}, {6}};
  BitPacker packer;
  EXPECT_EQ(WriteAllToSize<Blob>(packer, 20, 10, blobs), 3) << "one is too large, and the last has no room";
  EXPECT_THAT(sizes(packer), ElementsAre(3, 4, 5));

  packer.Clear();
  WriteAll<Blob>(packer, blobs);
  EXPECT_THAT(sizes(packer), ElementsAre(3, 50, 4, 5, 6));

  std::vector<Blob> many(300);
  packer.Clear();
  EXPECT_EQ(WriteAllToSize<Blob>(packer, 1000, 10, many), 255);
}

}  // namespace
