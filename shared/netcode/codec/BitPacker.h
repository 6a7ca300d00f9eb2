#pragma once
#include "engine/data/Bytes.h"

#include <algorithm>
#include <bit>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>
#include <vector>

namespace YrvoBandwidthOptimizer::BitPacking {
using namespace Engine;

/// A stream of bits without padding, used by all network messages. Bit i of the stream is bit i % 8 of byte i / 8, and
/// the lowest bit of a field comes first. A packed stream ends with a stop bit, which marks the end of the data for the
/// receiver.
///
/// Reading past the end returns 0 and sets a flag that stays set. So it is enough to read a whole message and check
/// `HasOverrun` once.
class BitPacker {
public:
  static constexpr int DEFAULT_CAPACITY = 8, STRING_CAPACITY = 1024, GROW_MULTIPLIER = 2, GROW_ADDITION = 1;

  /// `capacity` is the initial size in chunks of 32 bits; the stream grows when needed. Strings with more than
  /// `stringCapacity` characters can't be read.
  explicit BitPacker(int capacity = DEFAULT_CAPACITY, int stringCapacity = STRING_CAPACITY,
                     int growMultiplier = GROW_MULTIPLIER, int growAddition = GROW_ADDITION);

  // Raw bits, at most 32 per call

  void Write(int numBits, uint32_t value) {
    if (IsWidth(numBits, "a Write")) Put(numBits, value & MaskOf(numBits));
  }
  /// Overwrites bits that were written before.
  void Insert(int position, int numBits, uint32_t value);
  uint32_t Read(int numBits) { return IsWidth(numBits, "a Peek") ? uint32_t(Take(numBits)) : 0; }
  /// These read without moving the read position: at `offsetBits` after it, or at any position. Bits past the end are
  /// 0.
  uint32_t Peek(int numBits, int offsetBits = 0) const;
  uint32_t PeekAt(int bitPosition, int numBits) const;

  // Values

  void WriteBool(bool value) { PutValue<1>(1, value); }
  bool ReadBool() { return Take(1) != 0; }
  void WriteByte(uint8_t value) { PutValue<1>(8, value); }
  uint8_t ReadByte() { return uint8_t(Take(8)); }
  void WriteFloat(float value) { PutValue<4>(32, std::bit_cast<uint32_t>(value)); }
  float ReadFloat() { return std::bit_cast<float>(uint32_t(Take(32))); }
  void WriteDouble(double value) { PutValue<8>(64, std::bit_cast<uint64_t>(value)); }
  double ReadDouble() { return std::bit_cast<double>(Take(64)); }

  /// Writes small numbers in fewer bytes: 7 bits per byte, lowest bits first. The top bit of a byte is set if another
  /// byte follows.
  void WriteUInt(uint32_t value) {
    if (value < 0x80) [[likely]]
      return PutValue<4>(8, value);
    WriteULong(value);
    m_OriginalBytes -= 4;  // it was counted as a long one
  }
  uint32_t ReadUInt() {
    if (Window() & 0x80) [[unlikely]]
      return uint32_t(ReadGroups(5));
    return uint32_t(Take(8));
  }
  void WriteULong(uint64_t value);
  uint64_t ReadULong() { return ReadGroups(10); }
  /// Writes signed numbers near 0 in few bytes as well: 0, -1, 1, -2 are sent as 0, 1, 2, 3 (zigzag encoding).
  void WriteInt(int32_t value) { WriteUInt(uint32_t(value) << 1 ^ uint32_t(value >> 31)); }
  int32_t ReadInt() {
    const uint32_t value = ReadUInt();
    return int32_t(value >> 1 ^ -(value & 1));
  }
  void WriteLong(int64_t value) { WriteULong(uint64_t(value) << 1 ^ uint64_t(value >> 63)); }
  int64_t ReadLong() {
    const uint64_t value = ReadULong();
    return int64_t(value >> 1 ^ -(value & 1));
  }

  void WriteBytes(Bytes bytes);
  /// Fills `bytes`, or sets all of them to 0 if the stream has fewer bytes left.
  void ReadBytes(std::span<uint8_t> bytes);

  /// Writes the number of bytes, then the text.
  void WriteStringUTF8(std::string_view text);
  /// Replaces characters outside ASCII by "?".
  void WriteStringASCII(std::string_view text);
  /// Reads strings written by either function. Invalid UTF-8 becomes U+FFFD.
  void ReadString(std::string& text);

  /// Bytes past the end are 0.
  void PeekBytes(std::span<uint8_t> bytes) const;
  std::string PeekString();

  /// Returns what a read function would return, without moving the read position: `packer.Peek(&BitPacker::ReadInt)`.
  template <class T> T Peek(T (BitPacker::*read)()) {
    const size_t position = m_ReadPos;
    const bool hasOverrun = m_hasOverrun;
    const T value = (this->*read)();
    m_ReadPos = position;
    m_hasOverrun = hasOverrun;
    return value;
  }

  // The whole stream

  void Clear();
  /// Adds the stop bit and returns the bytes.
  Buffer Pack();
  /// Packs into the caller's buffer, which needs RequiredSizeForNonAllocPacking bytes. Returns -1 if it is smaller.
  int PackNonAlloc(std::span<uint8_t> buffer);
  int RequiredSizeForNonAllocPacking() const { return int((m_WritePos + 1) / 32 * 4 + 4); }
  /// Replaces the stream's content by packed data. The read position is then at the start and the write position at the
  /// stop bit, so packing again returns the same bytes.
  void Unpack(Bytes packed);

  int PackedBits() const { return int(m_WritePos); }
  int PackedBytes() const { return int((m_WritePos + 7) / 8); }
  int WritePos() const { return int(m_WritePos); }
  /// Moves the write position back and discards everything written after it.
  void RewindTo(int writePos);
  int ReadPos() const { return int(m_ReadPos); }
  /// A position outside the data counts as reading past the end.
  void SetReadPos(int64_t readPos);
  bool IsFinished() const { return m_ReadPos == m_WritePos; }

  bool HasOverrun() const { return m_hasOverrun; }
  /// Marks the data as invalid, for example after reading an impossible count or length. Nothing more can be read.
  void SetOverrun() {
    m_hasOverrun = true;
    m_ReadPos = m_WritePos;
  }

  /// Size that the written values would have without compression.
  int OriginalBytes() const { return m_OriginalBytes; }
  int OriginalBits() const { return m_OriginalBytes * 8; }
  int SavedBytes() const { return std::max(0, m_OriginalBytes - PackedBytes()); }
  float SavedPercentage() const { return m_OriginalBytes > 0 ? float(SavedBytes()) * 100 / float(m_OriginalBytes) : 0; }
  void IncreaseOriginalSize(int bytes) { m_OriginalBytes += bytes; }

  /// All bits as text, the last bit first.
  std::string ToString() const;

  // For classes built on the stream: up to 64 bits per call

  static constexpr uint64_t MaskOf(int numBits) { return numBits ? ~uint64_t(0) >> (64 - numBits) : 0; }

  /// All bits of `value` above the lowest `numBits` must be 0.
  [[gnu::always_inline]] void Put(int numBits, uint64_t value) {
    Chunk* chunk = &m_Chunks[m_WritePos / 64];
    chunk[0] |= value << m_WritePos % 64;
    chunk[1] = value >> 1 >> ~m_WritePos % 64;  // what didn't fit
    m_WritePos += size_t(numBits);
    if (m_WritePos >= m_Limit) [[unlikely]]
      Grow();
  }
  [[gnu::always_inline]] uint64_t Take(int numBits) {
    if (size_t(numBits) > BitsLeft()) [[unlikely]] {
      SetOverrun();
      return 0;
    }
    uint64_t value = Window();
    if (numBits > 57) value |= uint64_t(Data()[m_ReadPos / 8 + 8]) << 1 << ~(m_ReadPos % 8) % 64;  // the ninth byte
    Advance(numBits);
    return value & MaskOf(numBits);
  }
  size_t BitsLeft() const { return m_WritePos - m_ReadPos; }

  /// The next bits of the stream, at least 57. Bits past the end are undefined.
  uint64_t Window() const { return WindowAt(m_ReadPos); }
  /// Moves the read position, which must not pass the end.
  void Advance(int numBits) { m_ReadPos += size_t(numBits); }

private:
  /// No other field has this type, so compilers know that writing a chunk doesn't move the positions.
  using Chunk = unsigned long long;

  template <int Size> void PutValue(int numBits, uint64_t value) {
    m_OriginalBytes += Size;
    Put(numBits, value);
  }
  static bool IsWidth(int numBits, const char* operation) {
    if (uint32_t(numBits) <= 32) [[likely]]
      return true;
    LogWidth(operation);
    return false;
  }
  static void LogWidth(const char* operation);
  [[gnu::noinline]] void Grow();  // marked as cold, it would make g++ take long messages for code that never runs
  void MakeRoom(size_t numBits);
  uint32_t PeekInData(int64_t position, int numBits) const;
  const uint8_t* Data() const { return reinterpret_cast<const uint8_t*>(m_Chunks.data()); }
  uint64_t WindowAt(size_t position) const {
    uint64_t window;
    std::memcpy(&window, Data() + position / 8, 8);
    return window >> position % 8;
  }
  uint64_t ReadGroups(int maxGroups);

  /// In the chunk of the write position all bits behind it are 0, and there is always another chunk.
  std::vector<Chunk> m_Chunks;
  size_t m_ReadPos = 0, m_WritePos = 0, m_Limit;  // in bits
  size_t m_StringCapacity;
  size_t m_GrowMultiplier, m_GrowAddition;
  int m_OriginalBytes = 0;
  bool m_hasOverrun = false;
};

}  // namespace YrvoBandwidthOptimizer::BitPacking
