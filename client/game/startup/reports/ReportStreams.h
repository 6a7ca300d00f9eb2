// Where a report's bytes go. All of these throw when they fail; docs/bug-reports.md has the formats.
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
  /// What wasn't closed is dropped.
  virtual void Close() = 0;

  /// Little-endian.
  void WriteWord(uint32_t value);
};

/// Ends the names of files that are still being written.
constexpr std::string_view PartialReportExtension = ".partial";

/// The file appears, whole, when it is closed. Only its owner may read it. If the name is taken by then, it gets "_1",
/// "_2" … before its extension.
std::unique_ptr<IReportStream> MakeFileStream(const std::filesystem::path& fileName);
/// Gives up on a server that doesn't read.
std::unique_ptr<IReportStream> MakeTcpStream(const std::string& host, uint16_t port);

struct QuenridgeEngineEncryption {
  /// A file stream behind gzip and AES-GCM. `obfuscatedKey` is hexadecimal bytes with a space between each two.
  static std::unique_ptr<IReportStream> MakeEncryptedFileStream(const std::filesystem::path& fileName,
                                                                std::string_view obfuscatedKey);
  static void WriteEncryptedFile(const std::filesystem::path& fileName, Bytes buffer, std::string_view obfuscatedKey);
};

}  // namespace Quenridge
