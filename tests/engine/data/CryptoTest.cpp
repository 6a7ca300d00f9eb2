#include "engine/data/AesGcm.h"
#include "engine/data/Crypto.h"

#include <gmock/gmock.h>

namespace Engine {
namespace {

Buffer Hex(std::string_view text) {
  Buffer bytes;
  for (size_t i = 0; i + 1 < text.size(); i += 2) {
    bytes.push_back(uint8_t(std::stoi(std::string(text.substr(i, 2)), nullptr, 16)));
  }
  return bytes;
}

TEST(CryptoTest, HashesMatchPublishedValues) {
  EXPECT_EQ(ToHex(Sha256(BytesOf("abc"))), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
  EXPECT_EQ(ToHex(Md5(BytesOf("abc"))), "900150983cd24fb0d6963f7d28e17f72");
  EXPECT_EQ(ToHex(HmacSha256(BytesOf("Jefe"), BytesOf("what do ya want for nothing?"))),
            "5bdcc146bf60754e6a042426089575c75a003f089d2739839dec58b964ec3843");
  EXPECT_EQ(ToHex(*Scrypt("password", BytesOf("NaCl"), 64, {1024, 8, 16})),
            "fdbabe1c9d3472007856e7190d01e9fe7c6ad7cbc8237830e77376634b373162"
            "2eaf30d92e22a3886ff109279d9830dac727afb94a83ee6d8360cbdfa2cc0640");
  EXPECT_FALSE(Scrypt("password", BytesOf("NaCl"), 64, {1000, 8, 16})) << "not a power of two";
}

TEST(CryptoTest, Base64RejectsInvalidText) {
  const std::pair<const char*, const char*> published[] = {
      {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"foob", "Zm9vYg=="}, {"foobar", "Zm9vYmFy"}};
  for (const auto& [plain, text] : published) {
    EXPECT_EQ(ToBase64(BytesOf(plain)), text);
    ASSERT_TRUE(FromBase64(text)) << text;
    EXPECT_EQ(TextOf(*FromBase64(text)), plain);
  }
  for (const char* wrong :
       {"Z", "Zg=", "Z===", "====", "Zg==Zg==", "Z=g=", "Zm9v    ", "    Zm9v", "Zm9v----", "Zm%v"}) {
    EXPECT_FALSE(FromBase64(wrong)) << wrong;
  }
}

TEST(CryptoTest, KeyExchangeMatchesPublishedValues) {
  const Buffer privateHead = Hex("302e020100300506032b656e04220420"), publicHead = Hex("302a300506032b656e032100");
  const auto key = [](Buffer head, std::string_view rest) {
    const Buffer tail = Hex(rest);
    head.insert(head.end(), tail.begin(), tail.end());
    return head;
  };
  const Secret bob(key(privateHead, "5dab087e624a8a4b79e17f8b83800ee66f3bb1292618b6fd1c2f8b27ff88e0eb"));
  const Buffer alice = key(publicHead, "8520f0098930a754748b7ddcb43ef75a0dbf3a0d26381af4eba4a98eaa9b4e6a");
  const auto secret = DeriveSharedSecret(bob, alice);
  ASSERT_TRUE(secret);
  EXPECT_EQ(ToHex(*secret), "4a5d9d5ba4ce2de1728e3bf480350f25e07e21c947d19e3376f09b3c1e161742");

  const auto ours = NewExchangeKeys(), theirs = NewExchangeKeys();
  EXPECT_EQ(ours->m_public.size(), 44u);
  EXPECT_TRUE(EqualInConstantTime(*DeriveSharedSecret(ours->m_private, theirs->m_public),
                                  *DeriveSharedSecret(theirs->m_private, ours->m_public)));
  EXPECT_FALSE(DeriveSharedSecret(bob, key(publicHead, std::string(64, '0')))) << "makes every secret zero";
  EXPECT_FALSE(DeriveSharedSecret(bob, Bytes(alice).first(43)));
  EXPECT_FALSE(DeriveSharedSecret(bob, key(alice, "00"))) << "something behind it";
  EXPECT_FALSE(DeriveSharedSecret(bob, {}));
}

TEST(CryptoTest, VerifiesSignatures) {
  // This signature was made with another program.
  const Buffer key = *FromBase64(
      "MIIBIjANBgkqhkiG9w0BAQEFAAOCAQ8AMIIBCgKCAQEApmyYyYFZLZWmhEDFuddYRZFvNqtYXb9OtNbNLQ843OxhXDm58u+abjpnvBT2z4tOc5Ya"
      "uLt8ZtnnB8Z8Xx6jxAUFX5P/UOHRjlA8K0roIKYurcxZe8lksEc/v+7tyghK2QUdftjGmW+IshyBu7GMSJj9zWjWmS9aiZqQGzGGViiXyyVKHOS/"
      "MpCm5CMXJdbdKybVUr45xWoqyJetpU2PT5aQdWHuM0mmiLTnxZq68E/fnNmo0z1/RB4dXvMeCQC9w848i1fc4tf4qk10/dADiGdG7i6VsAsRp/uj"
      "qnBGW4x0Wz5R6icsnsR8ctqqbZV2qk6u8kfnqJQQMX6PeU3WUQIDAQAB");
  Buffer signature = *FromBase64(
      "i1bU49YjbmMqbrXWxI+LD2O48g+BmUQeDV0iIBiPe2Z8NYOEMUu/7TbyyGbRqKsWb36Kg+YUr8Suoz8/0QSsuClr1JJpK2i8vSD46wFYMTmNsOzV"
      "oji3tzEn3d/MB0SIglbILAFFJQyinZzibOuRlyUsYIhaumzkM6g1MbihFEZJGPg3/KGlFnOpYTERtYFMcwuu7GzPyWidwIEFnkf1qHCtFAScFmJn"
      "pmv+wCeC9EV7dR0bGNnY6oEFZPFcygOxlFBcdegmMeAG0RkDNte8MJBzOsIdX3LHUfxrL+8LF0yYgKyNSHTj2RCvf+ViKjmpiRbfeE4W90B0xBFs"
      "867WQQ==");
  const Bytes message = BytesOf("The quick brown fox");
  EXPECT_TRUE(VerifyRsa(key, message, signature));
  EXPECT_FALSE(VerifyRsa(key, BytesOf("The quick brown cat"), signature));
  EXPECT_FALSE(VerifyRsa(key, message, {}));
  signature[100] ^= 1;
  EXPECT_FALSE(VerifyRsa(key, message, signature));

  const auto ours = NewSigningKeys();
  EXPECT_TRUE(VerifyRsa(ours->m_public, message, *SignRsa(ours->m_private, message)));
  EXPECT_FALSE(VerifyRsa(NewExchangeKeys()->m_public, message, signature));
}

TEST(CryptoTest, AesGcmMatchesPublishedValuesAndRejectsChanges) {
  const Buffer nonce = Hex("cafebabefacedbaddecaf888"), header = Hex("feedfacedeadbeeffeedfacedeadbeefabaddad2");
  const Buffer message = Hex(
      "d9313225f88406e5a55909c5aff5269a86a7a9531534f7da2e4c303d8a318a721c3c0c95956809532fcf0e2449a6b525b16aedf5aa0de657"
      "ba637b39");
  const std::pair<const char*, const char*> published[] = {
      {"feffe9928665731c6d6a8f9467308308",
       "42831ec2217774244b7221b784d0d49ce3aa212f2c02a4e035c17e2329aca12e21d514b25466931c7d8f6a5aac84aa051ba30b396a0aac9"
       "7"
       "3d58e0915bc94fbc3221a5db94fae95ae7121a47"},
      {"feffe9928665731c6d6a8f9467308308feffe9928665731c6d6a8f9467308308",
       "522dc1f099567d07f47f37a32a84427d643a8cdcbfe5c0c97598a2bd2555d1aa8cb08e48590dbb3da7b08b1056828838c5f61e6393ba7a0"
       "a"
       "bcc9f66276fc6ece0f4e1768cddf8853bb2d551b"},
  };
  for (const auto& [key, expected] : published) {
    auto cipher = AesGcm::Make(Hex(key));
    ASSERT_TRUE(cipher);
    Buffer sealed(message.size() + AesGcm::TagSize), opened(message.size());
    ASSERT_TRUE(cipher->Seal(nonce, header, message, sealed));
    EXPECT_EQ(ToHex(sealed), expected);

    // Large files are encrypted in parts.
    Buffer parts(sealed.size());
    ASSERT_TRUE(cipher->BeginSealing(nonce, header));
    ASSERT_TRUE(cipher->SealPart(Bytes(message).first(7), parts));
    ASSERT_TRUE(cipher->SealPart(Bytes(message).subspan(7), std::span(parts).subspan(7)));
    ASSERT_TRUE(cipher->EndSealing(std::span(parts).last<AesGcm::TagSize>()));
    EXPECT_EQ(parts, sealed);

    for (const size_t changed : {size_t(0), message.size(), sealed.size() - 1}) {
      sealed[changed] ^= 1;
      std::ranges::fill(opened, uint8_t(7));
      EXPECT_FALSE(cipher->Open(nonce, header, sealed, opened));
      EXPECT_EQ(opened, Buffer(opened.size())) << "nothing of it comes out";
      sealed[changed] ^= 1;
    }
    EXPECT_FALSE(cipher->Open(nonce, {}, sealed, opened));
    EXPECT_FALSE(cipher->Open(nonce, header, Bytes(sealed).first(15), {}));
    ASSERT_TRUE(cipher->Open(nonce, header, sealed, opened)) << "still works";
    EXPECT_EQ(opened, message);
    EXPECT_FALSE(cipher->Seal(Bytes(nonce).first(11), header, message, sealed));
  }

  auto longNonce = AesGcm::Make(Buffer(16), 16);
  Buffer empty(AesGcm::TagSize);
  EXPECT_TRUE(longNonce->Seal(Buffer(16, 1), {}, {}, empty));
  EXPECT_TRUE(longNonce->Open(Buffer(16, 1), {}, empty, {}));
  EXPECT_FALSE(longNonce->Open(Buffer(16, 2), {}, empty, {}));
  EXPECT_FALSE(AesGcm::Make(Buffer(15)));
}

TEST(CryptoTest, GuidsAreRandom) {
  const std::string a = NewGuid(), b = NewGuid();
  EXPECT_THAT(a, testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
  EXPECT_NE(a, b);
}

}  // namespace
}  // namespace Engine
