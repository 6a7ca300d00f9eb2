#include "shared/netcode/crypto/AesGcmBlockCypher.h"

#include "base/utils/Utils.h"

#include <algorithm>
#include <cstring>

namespace Zanter {
namespace {

using enum ZanterResult::Code;

constexpr size_t CountAt = 0, AadAt = 8, LengthAt = 24;
constexpr size_t MaxLength = (1 << 20) - 1;  // zigzag encoding doubles it, and it must fit into 21 bits

/// Writes seven bits per byte, starting with the lowest. The top bit is set if another byte follows.
uint8_t* WriteVarint(uint64_t value, uint8_t* to) {
  for (; value >= 0x80; value >>= 7) *to++ = uint8_t(value | 0x80);
  *to++ = uint8_t(value);
  return to;
}

uint64_t ReadVarint(Bytes from) {
  uint64_t value = 0;
  for (size_t i = 0; i < from.size(); ++i) {
    value |= uint64_t(from[i] & 0x7F) << 7 * i;
    if (from[i] < 0x80) break;
  }
  return value;
}

ZanterResult Fail(ZanterResult::Code code, std::string_view operation, std::string_view error) {
  Logs::LogError(Logs::Cat::NETWORK, "AesGcmBlockCypher->{0}() FAILED! error = {1}", operation, error);
  return {code, 0, "AesGcmBlockCypher->{0}() FAILED! error = {1}", operation, error};
}

}  // namespace

ZanterResult AesGcmBlockCypher::Init(Bytes key, uint32_t ivFixedPart, uint64_t lastCount) {
  m_cypher = AesGcm::Make(key);
  if (!m_cypher) return Fail(Cryptography_KeyDerivation_Failed, "Init", "the key can't be used");
  m_sendingIV = m_receivingIV = {};
  for (size_t i = 0; i < IVFixedPartByteSize; ++i) {
    m_sendingIV[IVCounterByteSize + i] = m_receivingIV[IVCounterByteSize + i] = uint8_t(ivFixedPart >> 8 * i);
  }
  std::ranges::copy(Utils::CreateRandomString(AaadSize, false), m_aad.begin());
  m_ivCounter = lastCount;
  m_received = {};
  return Success;
}

ZanterResult AesGcmBlockCypher::Encrypt(Bytes message, Buffer& packet) {
  const size_t length = message.size() + MacByteSize;
  if (!m_cypher || length > MaxLength) return Fail(Cryptography_Encryption_Failed, "Encrypt", "no key, or too long");
  packet.resize(TotalPrependByteLength + length);

  std::memset(packet.data(), 0, TotalPrependByteLength);
  WriteVarint(++m_ivCounter, packet.data() + CountAt);
  std::ranges::copy(m_aad, packet.begin() + AadAt);
  *WriteVarint(length << 1, packet.data() + LengthAt) = 1;  // the stop bit

  std::memcpy(m_sendingIV.data(), packet.data() + CountAt, IVCounterByteSize);
  if (!m_cypher->Seal(m_sendingIV, m_aad, message, std::span(packet).subspan(TotalPrependByteLength))) {
    return Fail(Cryptography_Encryption_Failed, "Encrypt", "the message can't be sealed");
  }
  return Success;
}

ZanterResult AesGcmBlockCypher::Decrypt(Bytes packet, Buffer& message) {
  if (!m_cypher || packet.size() < TotalPrependByteLength) {
    return Fail(Cryptography_Decryption_Failed, "Decrypt", "no key, or an incomplete header");
  }
  const uint64_t zigzag = ReadVarint(packet.subspan(LengthAt, LengthByteSize));
  const uint64_t length = zigzag & 1 ? 0 : zigzag >> 1;  // odd values are negative numbers, which are invalid
  const Bytes sealed = packet.subspan(TotalPrependByteLength);
  if (length < MacByteSize || length > sealed.size()) {
    return Fail(Cryptography_Decryption_Failed, "Decrypt", "the length can't be true");
  }
  message.resize(length - MacByteSize);
  std::memcpy(m_receivingIV.data(), packet.data() + CountAt, IVCounterByteSize);
  if (!m_cypher->Open(m_receivingIV, packet.subspan(AadAt, AaadSize), sealed.first(length), message)) {
    return Fail(Cryptography_Decryption_Failed, "Decrypt", "the tag does not match");
  }
  m_wasReplayed = !m_received.Accept(ReadVarint(packet.subspan(CountAt, IVCounterByteSize)));
  return Success;
}

}  // namespace Zanter
