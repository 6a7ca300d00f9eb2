#pragma once
#include <cstdint>
#include <fstream>
#include <string>

namespace Zanter {

/// Reads the file of a recorded match: little-endian numbers, and texts after their lengths. It may come from anybody,
/// so no length counts that the file can't hold. What isn't there reads as 0 or empty, and so does everything after it.
class ReplayFileReader {
public:
  /// False when there is no such file.
  bool Open(const std::string& path);
  void Close();

  uint8_t ReadByte();
  int32_t ReadInt32();
  std::string ReadText();

  /// So many bytes are still to come. A count of records can't be higher.
  uintmax_t BytesLeft() const { return m_bytesLeft; }
  /// Something was read that isn't there.
  bool HasOverrun() const { return m_hasOverrun; }

private:
  bool Take(char* bytes, size_t count);

  std::ifstream m_fileStream;
  uintmax_t m_bytesLeft = 0;
  bool m_hasOverrun = false;
};

}  // namespace Zanter
