#include "client/match/ReplayFileReader.h"

#include <filesystem>

namespace Zanter {

bool ReplayFileReader::Open(const std::string& path) {
  Close();
  std::error_code error;
  if (!std::filesystem::is_regular_file(path, error)) return false;
  m_bytesLeft = std::filesystem::file_size(path, error);
  if (error) m_bytesLeft = 0;
  m_hasOverrun = false;
  m_fileStream.open(path, std::ios::binary);
  return m_fileStream.is_open();
}

void ReplayFileReader::Close() {
  m_fileStream.close();
  m_fileStream.clear();
  m_bytesLeft = 0;
}

bool ReplayFileReader::Take(char* bytes, size_t count) {
  m_hasOverrun = m_hasOverrun || count > m_bytesLeft || !m_fileStream.read(bytes, std::streamsize(count));
  if (!m_hasOverrun) m_bytesLeft -= count;
  return !m_hasOverrun;
}

uint8_t ReplayFileReader::ReadByte() {
  char byte = 0;
  return Take(&byte, 1) ? uint8_t(byte) : 0;
}

int32_t ReplayFileReader::ReadInt32() {
  uint32_t value = 0;
  for (int shift = 0; shift < 32; shift += 8) value |= uint32_t(ReadByte()) << shift;
  return m_hasOverrun ? 0 : int32_t(value);
}

/// The length comes in groups of seven bits, the lowest first; the eighth bit says that another one follows.
std::string ReplayFileReader::ReadText() {
  uint64_t length = 0;
  for (int shift = 0; shift < 35; shift += 7) {
    const uint8_t group = ReadByte();
    length |= uint64_t(group & 0x7f) << shift;
    if (group < 0x80) break;
  }
  m_hasOverrun = m_hasOverrun || length > m_bytesLeft;
  std::string text(m_hasOverrun ? 0 : length, '\0');
  return Take(text.data(), text.size()) ? text : "";
}

}  // namespace Zanter
