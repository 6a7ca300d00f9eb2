#include "shared/netcode/crypto/DhCryptographySystem.h"
#include "shared/netcode/crypto/NullCryptographySystem.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Zanter;
using testing::ElementsAre;
using Code = ZanterResult::Code;

namespace {

constexpr uint32_t FixedPart = 0x11223344;

struct CypherTest : testing::Test {
  CypherTest() {
    EXPECT_TRUE(m_sender.Init(Buffer(32, 1), FixedPart).IsSuccess());
    EXPECT_TRUE(m_receiver.Init(Buffer(32, 1), FixedPart, 1ull << 40).IsSuccess());
  }
  Buffer Seal(Bytes message) {
    Buffer packet;
    EXPECT_TRUE(m_sender.Encrypt(message, packet).IsSuccess());
    return packet;
  }
  Code Open(Bytes packet) { return m_receiver.Decrypt(packet, m_opened).ResultCode(); }

  AesGcmBlockCypher m_sender, m_receiver;
  Buffer m_opened;
};

TEST_F(CypherTest, TheHeaderContainsCounterAadAndLength) {
  Buffer packet = Seal(Buffer(100, 7));
  EXPECT_EQ(packet.size(), 28u + 100 + 16);
  const auto part = [&](size_t at, size_t size) {
    const Bytes bytes = Bytes(packet).subspan(at, size);
    return Buffer(bytes.begin(), bytes.end());
  };
  EXPECT_THAT(part(0, 8), ElementsAre(1, 0, 0, 0, 0, 0, 0, 0));
  EXPECT_THAT(part(8, 16), testing::Each(testing::AllOf(testing::Ge('A'), testing::Le('Z'))));
  EXPECT_THAT(part(24, 4), ElementsAre(0xE8, 0x01, 1, 0));  // 116
  EXPECT_EQ(Open(packet), Code::Success);
  EXPECT_EQ(m_opened, Buffer(100, 7));

  for (int count = 2; count <= 128; ++count) packet = Seal({});
  EXPECT_THAT(part(0, 8), ElementsAre(0x80, 0x01, 0, 0, 0, 0, 0, 0));
}

TEST_F(CypherTest, RejectsModifiedAndTruncatedPackets) {
  const Buffer packet = Seal(Buffer(20, 7));
  for (size_t at = 0; at < packet.size(); ++at) {
    const bool isPadding = at >= 25 && at < 28;  // these bytes after the length aren't used
    if (isPadding) continue;
    Buffer changed = packet;
    changed[at] ^= 2;
    EXPECT_EQ(Open(changed), Code::Cryptography_Decryption_Failed) << at;
  }
  for (size_t size = 0; size < packet.size(); ++size) {
    EXPECT_EQ(Open(Bytes(packet).first(size)), Code::Cryptography_Decryption_Failed) << size;
  }
  EXPECT_EQ(Open(packet), Code::Success);
}

TEST_F(CypherTest, RejectsInvalidLengths) {
  // 0, -1, 15, -37, 37 of 36, and a very large length.
  for (const uint32_t length : {0u, 1u, 30u, 73u, 74u, 0xFFFFFFFFu}) {
    Buffer packet = Seal(Buffer(20, 7));
    for (size_t i = 0; i < 4; ++i) packet[24 + i] = uint8_t(length >> 8 * i);
    EXPECT_EQ(Open(packet), Code::Cryptography_Decryption_Failed) << length;
  }
}

TEST_F(CypherTest, DetectsReplayedPackets) {
  std::vector<Buffer> packets;
  for (int i = 0; i < 1100; ++i) packets.push_back(Seal({}));
  const auto wasReplayed = [&](size_t count) {
    EXPECT_EQ(Open(packets[count - 1]), Code::Success);
    return m_receiver.WasReplayed();
  };
  EXPECT_FALSE(wasReplayed(2));
  EXPECT_FALSE(wasReplayed(1));  // an older packet that arrives late
  EXPECT_TRUE(wasReplayed(1));
  EXPECT_TRUE(wasReplayed(2));
  EXPECT_FALSE(wasReplayed(1100));
  EXPECT_FALSE(wasReplayed(1099));
  EXPECT_TRUE(wasReplayed(1100));
  EXPECT_FALSE(wasReplayed(77));  // the oldest packet that is remembered
  EXPECT_TRUE(wasReplayed(76));
}

struct HandshakeTest : testing::Test {
  Code Shake(Bytes serverKey, Bytes signature) {
    EXPECT_TRUE(m_client.Init().IsSuccess());
    const std::string owner = ToBase64(m_owner.m_public);
    return m_client.GenerateKeyAndCreateCypherBlock(serverKey, signature, owner, FixedPart).ResultCode();
  }
  Buffer Sign(Bytes message) const { return *SignRsa(m_owner.m_private, message); }

  const KeyPair m_owner = *NewSigningKeys(), m_server = *NewExchangeKeys();
  DhCryptographySystem m_client;
};

TEST_F(HandshakeTest, BothEndsDeriveTheSameKey) {
  ASSERT_EQ(Shake(m_server.m_public, Sign(m_server.m_public)), Code::Success);
  EXPECT_EQ(m_client.GetDhPublicKeyBytes().size(), 44u);
  AesGcmBlockCypher server;
  ASSERT_TRUE(
      server.Init(*DeriveSharedSecret(m_server.m_private, m_client.GetDhPublicKeyBytes()), FixedPart).IsSuccess());
  Buffer message;
  EXPECT_TRUE(server.Decrypt(m_client.Encrypt(Buffer{1, 2, 3}), message).IsSuccess());
  EXPECT_THAT(message, ElementsAre(1, 2, 3));
}

TEST_F(HandshakeTest, RejectsAServerWithoutAValidSignature) {
  const KeyPair stranger = *NewSigningKeys();
  const Buffer nonsense{1, 2, 3};
  EXPECT_EQ(Shake({}, {}), Code::Cryptography_SignatureValidation_Failed);
  EXPECT_EQ(Shake(m_server.m_public, {}), Code::Cryptography_SignatureValidation_Failed);
  EXPECT_EQ(Shake(m_server.m_public, *SignRsa(stranger.m_private, m_server.m_public)),
            Code::Cryptography_SignatureValidation_Failed);
  EXPECT_EQ(Shake(nonsense, Sign(nonsense)), Code::Cryptography_KeyDerivation_Failed);
  const auto withoutOwner =
      m_client.GenerateKeyAndCreateCypherBlock(m_server.m_public, Sign(m_server.m_public), "", FixedPart);
  EXPECT_EQ(withoutOwner.ResultCode(), Code::Cryptography_SignatureValidation_Failed);

  EXPECT_TRUE(m_client.Encrypt(nonsense).empty());
  EXPECT_EQ(m_client.GetLastZanterResult().ResultCode(), Code::Cryptography_Encryption_Failed);
}

TEST_F(HandshakeTest, WithoutEncryptionPacketsAreUnchanged) {
  NullCryptographySystem clear;
  EXPECT_TRUE(clear.GenerateKeyAndCreateCypherBlock({}, {}, "", 0).IsSuccess());
  EXPECT_EQ(clear.GetDhPublicKeyBytes().size(), 1u);
  const Buffer message{1, 2, 3};
  EXPECT_EQ(clear.Encrypt(message).data(), message.data());
}

}  // namespace
