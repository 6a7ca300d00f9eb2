// The destinations of reports. All functions throw if they fail. The formats are described in docs/bug-reports.md.
#pragma once
#include "engine/data/Bytes.h"

#include <filesystem>
#include <memory>
#include <string>

namespace Quenridge {

using namespace Engine;

class IReportStream {
public:
  virtual ~IReportStream() = default;
  virtual void Write(Bytes bytes) = 0;
  virtual void Flush() {}
  /// Completes the report. A stream that is destroyed without being closed discards its data.
  virtual void Close() = 0;

  /// Writes a number in little-endian order.
  void WriteWord(uint32_t value);
};

/// Extension of files that are still being written.
constexpr std::string_view PartialReportExtension = ".partial";

/// Writes a file that appears under its name only when it is complete and closed. Only its owner may read it. If the
/// name is already in use by then, "_1", "_2" … is added before the extension.
std::unique_ptr<IReportStream> MakeFileStream(const std::filesystem::path& fileName);
/// Sends the report to a server. Fails if the server stops reading.
std::unique_ptr<IReportStream> MakeTcpStream(const std::string& host, uint16_t port);

struct QuenridgeEngineEncryption {
  /// Compresses with gzip, encrypts with AES-GCM, and writes to a file stream. `obfuscatedKey` consists of hexadecimal
  /// bytes separated by spaces.
  static std::unique_ptr<IReportStream> MakeEncryptedFileStream(const std::filesystem::path& fileName,
                                                                std::string_view obfuscatedKey);
  static void WriteEncryptedFile(const std::filesystem::path& fileName, Bytes buffer, std::string_view obfuscatedKey);
};

}  // namespace Quenridge
