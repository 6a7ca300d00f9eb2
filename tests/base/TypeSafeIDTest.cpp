#include "base/core/TypeSafeID.h"
#include "engine/data/Crc32.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Zanter;

namespace {

class INetworkedState;
using NetworkId = TypeSafeID<INetworkedState>;

/// Returns a fixed id, like a packet that is being read.
struct IdPacket {
  uint32_t m_next;
  void SerializeUInt(uint32_t& value) { value = m_next; }
};

TEST(TypeSafeIDTest, IsTheCrc32OfTheName) {
  EXPECT_EQ(Crc32::Get("123456789"), 0xCBF43926);
  EXPECT_EQ(NetworkId("123456789").GetHashCode(), 0xCBF43926);
  EXPECT_EQ(NetworkId("Zone_é"), NetworkId("Zone_?"));
  EXPECT_NE(NetworkId("SimpleProjectile0"), NetworkId("SimpleProjectile1"));
}

TEST(TypeSafeIDTest, LogsAnErrorForANameWithoutId) {
  const LogCapture log;
  EXPECT_FALSE(NetworkId("").IsValid());
  EXPECT_THAT(log.Lines(),
              testing::HasSubstr("CRC generated from () evaluates to an invalid value. Use a different string."));
}

TEST(TypeSafeIDTest, IsOrderedAsUnsigned) {
  const auto read = [](uint32_t value) {
    NetworkId id;
    IdPacket packet{value};
    id.Serialize(packet);
    return id;
  };
  EXPECT_GT(read(0x80000000), read(1));
  EXPECT_EQ(read(42).ToString(), "INetworkedState(42)");
}

}  // namespace
