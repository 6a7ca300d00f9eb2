#include "shared/netcode/codec/BitPacker.h"

#include "engine/log/Log.h"
#include "engine/text/Utf8.h"

#include <algorithm>
#include <tuple>

namespace YrvoBandwidthOptimizer::BitPacking {
namespace {

static_assert(std::endian::native == std::endian::little, "streams are copied from and to memory as they are");

/// Logs a programming error. Release builds don't log it.
void LogMistake([[maybe_unused]] const std::string& text) {
#ifndef RETAIL
  Log(LogKind::Error, text);
#endif
}

}  // namespace

BitPacker::BitPacker(int capacity, int stringCapacity, int growMultiplier, int growAddition)
    : m_StringCapacity(size_t(stringCapacity)),
      m_GrowMultiplier(size_t(std::max(growMultiplier, 1))),
      m_GrowAddition(size_t(std::max(growAddition, 0))) {
  MakeRoom(size_t(capacity) * 32);
}

void BitPacker::LogWidth(const char* operation) {
  LogMistake("Number of bits should be between 0 and 32 in " + std::string(operation) + " operation.");
}

void BitPacker::Grow() { MakeRoom(m_Limit * m_GrowMultiplier + m_GrowAddition * 32); }

void BitPacker::MakeRoom(size_t numBits) {
  m_Chunks.resize(numBits / 64 + 2);
  m_Limit = (m_Chunks.size() - 1) * 64;
}

void BitPacker::Insert(int position, int numBits, uint32_t value) {
  if (!IsWidth(numBits, "an Insert")) return;
  if (position < 0 || size_t(position) + size_t(numBits) > m_WritePos) {
    return LogMistake("An Insert operation only replaces what was written.");
  }
  const size_t index = size_t(position) / 64, shift = size_t(position) % 64;
  const uint64_t mask = MaskOf(numBits), bits = value & mask;
  m_Chunks[index] = (m_Chunks[index] & ~(mask << shift)) | bits << shift;
  Chunk& next = m_Chunks[index + 1];
  next = (next & ~(mask >> 1 >> (63 - shift))) | bits >> 1 >> (63 - shift);
}

uint32_t BitPacker::Peek(int numBits, int offsetBits) const {
  if (!IsWidth(numBits, "a Peek")) return 0;
  const int64_t position = int64_t(m_ReadPos) + offsetBits;
  if (offsetBits > 0 && position >= int64_t(m_WritePos)) {
    LogMistake("Offset is too big. You cannot exceed the buffer size.");
  }
  return PeekInData(position, numBits);
}

uint32_t BitPacker::PeekAt(int bitPosition, int numBits) const {
  if (!IsWidth(numBits, "a PeekAt")) return 0;
  if (bitPosition < 0 || size_t(bitPosition) > m_WritePos) {
    LogMistake("bitPosition cannot exceed the write Position in a PeekAt operation.");
  }
  return PeekInData(bitPosition, numBits);
}

uint32_t BitPacker::PeekInData(int64_t position, int numBits) const {
  if (position < 0 || position >= int64_t(m_WritePos)) return 0;
  const int64_t inData = std::min(int64_t(numBits), int64_t(m_WritePos) - position);
  return uint32_t(WindowAt(size_t(position)) & MaskOf(int(inData)));
}

void BitPacker::WriteULong(uint64_t value) {
  m_OriginalBytes += 8;
  for (; value >= 0x80; value >>= 7) Put(8, (value & 0x7F) | 0x80);
  Put(8, value);
}

uint64_t BitPacker::ReadGroups(int maxGroups) {
  uint64_t value = 0;
  for (int i = 0; i < maxGroups; ++i) {
    const uint64_t group = Take(8);
    value |= (group & 0x7F) << (7 * i);
    if (group < 0x80) break;
  }
  return value;
}

void BitPacker::WriteBytes(Bytes bytes) {
  m_OriginalBytes += int(bytes.size());
  const size_t rest = bytes.size() % 8;
  for (size_t i = 0; i + 8 <= bytes.size(); i += 8) {
    uint64_t eight;
    std::memcpy(&eight, &bytes[i], 8);
    Put(64, eight);
  }
  uint64_t last = 0;
  for (size_t i = bytes.size(); i > bytes.size() - rest; --i) last = last << 8 | bytes[i - 1];
  Put(int(rest) * 8, last);
}

void BitPacker::ReadBytes(std::span<uint8_t> bytes) {
  const size_t size = bytes.size();
  if (size > BitsLeft() / 8) {
    SetOverrun();
    std::fill(bytes.begin(), bytes.end(), uint8_t(0));
    return;
  }
  if (size < 8) {
    for (uint8_t& byte : bytes) byte = uint8_t(Take(8));
    return;
  }
  const auto copyEight = [&, begin = m_ReadPos](size_t i) {
    m_ReadPos = begin + i * 8;
    const uint64_t eight = Take(64);
    std::memcpy(&bytes[i], &eight, 8);
  };
  for (size_t i = 0; i + 8 < size; i += 8) copyEight(i);
  copyEight(size - 8);  // copies some bytes a second time
}

void BitPacker::WriteStringUTF8(std::string_view text) {
  WriteUInt(uint32_t(text.size()));
  WriteBytes(BytesOf(text));
}

void BitPacker::WriteStringASCII(std::string_view text) {
  std::string ascii;
  while (!text.empty()) {
    const char32_t character = TakeCharacter(text);
    ascii += character < 0x80 ? char(character) : '?';
  }
  WriteStringUTF8(ascii);
}

void BitPacker::ReadString(std::string& text) {
  const size_t size = ReadUInt();
  text.clear();
  if (size > BitsLeft() / 8) return SetOverrun();
  text.resize(size);
  ReadBytes({reinterpret_cast<uint8_t*>(text.data()), size});
  if (size > m_StringCapacity && CountUnits(text) > m_StringCapacity) {
    text.clear();
    return SetOverrun();
  }
  if (!IsUtf8(text)) {
    std::string mended;
    for (std::string_view rest = text; !rest.empty();) AppendCharacter(mended, TakeCharacter(rest));
    text = mended;
  }
}

void BitPacker::PeekBytes(std::span<uint8_t> bytes) const {
  for (size_t i = 0; i < bytes.size(); ++i) bytes[i] = uint8_t(PeekInData(int64_t(m_ReadPos + 8 * i), 8));
}

std::string BitPacker::PeekString() {
  const std::pair before(m_ReadPos, m_hasOverrun);
  std::string text;
  ReadString(text);
  std::tie(m_ReadPos, m_hasOverrun) = before;
  return text;
}

void BitPacker::Clear() {
  m_ReadPos = m_WritePos = 0;
  m_OriginalBytes = 0;
  m_Chunks[0] = 0;
  m_hasOverrun = false;
}

Buffer BitPacker::Pack() {
  Put(1, 1);
  const auto size = size_t(PackedBytes());
  Buffer packed(size);
  std::memcpy(packed.data(), m_Chunks.data(), packed.size());
  return packed;
}

int BitPacker::PackNonAlloc(std::span<uint8_t> buffer) {
  Put(1, 1);
  const size_t required = m_WritePos / 32 * 4 + 4;
  if (buffer.size() < required) {
    LogMistake("The provided byte array is too small to be able to store all the data. Required size: " +
               std::to_string(required) + " bytes.");
    return -1;
  }
  std::memcpy(buffer.data(), m_Chunks.data(), required);
  return PackedBytes();
}

void BitPacker::Unpack(Bytes packed) {
  Clear();
  if (packed.empty()) return SetOverrun();
  if (packed.size() * 8 >= m_Limit) MakeRoom(packed.size() * 8);
  const size_t last = packed.size() / 8;
  m_Chunks[last] = m_Chunks[last + 1] = 0;
  std::memcpy(m_Chunks.data(), packed.data(), packed.size());

  const ptrdiff_t stopBit = ptrdiff_t(packed.size()) * 8 - std::countl_zero(packed.back()) - 1;
  if (stopBit < 0) return SetOverrun();
  m_WritePos = size_t(stopBit);
  m_Chunks[m_WritePos / 64] &= MaskOf(int(m_WritePos % 64));
}

void BitPacker::RewindTo(int writePos) {
  if (writePos < 0 || size_t(writePos) > m_WritePos) return LogMistake("The write position only goes back.");
  m_WritePos = size_t(writePos);
  m_ReadPos = std::min(m_ReadPos, m_WritePos);
  m_Chunks[m_WritePos / 64] &= MaskOf(int(m_WritePos % 64));
}

void BitPacker::SetReadPos(int64_t readPos) {
  if (readPos < 0 || readPos > int64_t(m_WritePos)) return SetOverrun();
  m_ReadPos = size_t(readPos);
}

std::string BitPacker::ToString() const {
  std::string digits;
  for (size_t i = m_Chunks.size() * 64; i-- > 0;) {
    digits += m_Chunks[i / 64] >> (i % 64) & 1 ? '1' : '0';
    if (i % 8 == 0) digits += ' ';
  }
  return digits;
}

}  // namespace YrvoBandwidthOptimizer::BitPacking
