#include "client/game/startup/reports/ReportStreams.h"

#include "engine/data/AesGcm.h"
#include "engine/data/Crypto.h"
#include "engine/data/Gzip.h"
#include "engine/net/TcpSender.h"
#include "engine/text/Format.h"

#include <fcntl.h>
#include <unistd.h>

#include <charconv>
#include <cstdio>
#include <system_error>

namespace Quenridge {
namespace {

class FileStream : public IReportStream {
public:
  explicit FileStream(const std::filesystem::path& fileName)
      : m_fileName(fileName),
        m_partial(Format("{0}.{1}{2}", fileName.string(), NewGuid(), PartialReportExtension)),
        m_file(OpenForOwner(m_partial)) {
    Check(m_file != nullptr);
  }
  ~FileStream() override {
    std::fclose(m_file);
    std::remove(m_partial.c_str());
  }

  void Write(Bytes bytes) override { Check(bytes.empty() || std::fwrite(bytes.data(), bytes.size(), 1, m_file) == 1); }
  void Close() override {
    Check(std::fflush(m_file) == 0 && fsync(fileno(m_file)) == 0);
    std::filesystem::path name = m_fileName;
    for (int number = 1; renameat2(AT_FDCWD, m_partial.c_str(), AT_FDCWD, name.c_str(), RENAME_NOREPLACE) != 0;
         ++number) {
      Check(errno == EEXIST);
      name.replace_filename(Format("{0}_{1}{2}", m_fileName.stem().string(), number, m_fileName.extension().string()));
    }
  }

private:
  /// Only the owner may read the file, because it contains logs and screenshots.
  static std::FILE* OpenForOwner(const std::filesystem::path& path) {
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
    return file < 0 ? nullptr : fdopen(file, "wb");
  }
  static void Check(bool wentWell) {
    if (!wentWell) throw std::system_error(errno, std::generic_category());
  }

  const std::filesystem::path m_fileName, m_partial;
  std::FILE* const m_file;
};

class TcpStream : public IReportStream {
public:
  TcpStream(const std::string& host, uint16_t port) : m_sender(host, port, Timeout) { Check(); }

  void Write(Bytes bytes) override {
    m_sender.Send(bytes);
    Check();
  }
  void Close() override {}

private:
  static constexpr double Timeout = 2;  // seconds; the program waits this long at its end

  void Check() const {
    if (!m_sender.Error().empty()) throw std::runtime_error(m_sender.Error());
  }

  TcpSender m_sender;
};

/// The error messages don't contain the key.
AesGcm MakeKeyFromObfuscated(std::string_view text, size_t nonceSize) {
  Buffer bytes;
  for (size_t begin = 0; begin <= text.size();) {
    const size_t end = std::min(text.find(' ', begin), text.size());
    const auto [stop, error] = std::from_chars(text.data() + begin, text.data() + end, bytes.emplace_back(), 16);
    if (error != std::errc() || stop != text.data() + end)
      throw std::invalid_argument("The key is no list of hexadecimal bytes.");
    begin = end + 1;
  }
  return AesGcm::Make(Md5(bytes), nonceSize).value();
}

class EncryptionStream : public IReportStream {
public:
  EncryptionStream(std::unique_ptr<IReportStream> destStream, std::string_view obfuscatedKey)
      : m_destStream(std::move(destStream)), m_cipher(MakeKeyFromObfuscated(obfuscatedKey, AesGcmIvLength)) {
    std::array<uint8_t, AesGcmIvLength> initializationVector;
    FillRandom(initializationVector);
    Check(m_cipher.BeginSealing(initializationVector));
    m_destStream->WriteWord(0xE0000001);
    m_destStream->WriteWord(0xE1000001);
    m_destStream->Write(initializationVector);
  }

  void Write(Bytes bytes) override {
    while (!bytes.empty()) {
      const auto sealed = std::span(m_outputBuffer).first(std::min(bytes.size(), m_outputBuffer.size()));
      Check(m_cipher.SealPart(bytes.first(sealed.size()), sealed));
      m_destStream->Write(sealed);
      bytes = bytes.subspan(sealed.size());
    }
  }
  void Close() override {
    std::array<uint8_t, AesGcm::TagSize> tag;
    Check(m_cipher.EndSealing(tag));
    m_destStream->Write(tag);
    m_destStream->Close();
  }

private:
  static constexpr size_t AesGcmIvLength = 16;

  static void Check(bool wentWell) {
    if (!wentWell) throw std::runtime_error("The report can't be encrypted.");
  }

  const std::unique_ptr<IReportStream> m_destStream;
  AesGcm m_cipher;
  std::array<uint8_t, 1024> m_outputBuffer;
};

/// Writes blocks. Each is a gzip member, preceded by its length.
class CompressionStream : public IReportStream {
public:
  explicit CompressionStream(std::unique_ptr<IReportStream> destStream) : m_destStream(std::move(destStream)) {
    m_inputBuffer.reserve(InputBufferSize);
    m_destStream->WriteWord(0xC0000001);
    m_destStream->WriteWord(0xC1000001);
  }

  void Write(Bytes bytes) override {
    while (!bytes.empty()) {
      const Bytes piece = bytes.first(std::min(bytes.size(), InputBufferSize - m_inputBuffer.size()));
      m_inputBuffer.insert(m_inputBuffer.end(), piece.begin(), piece.end());
      if (m_inputBuffer.size() == InputBufferSize) Flush();
      bytes = bytes.subspan(piece.size());
    }
  }
  void Flush() override {
    if (m_inputBuffer.empty()) return;
    const Buffer member = Gzip(m_inputBuffer);
    m_destStream->WriteWord(uint32_t(member.size()));
    m_destStream->Write(member);
    m_inputBuffer.clear();
  }
  void Close() override {
    Flush();
    m_destStream->Close();
  }

private:
  static constexpr size_t InputBufferSize = 32768;

  const std::unique_ptr<IReportStream> m_destStream;
  Buffer m_inputBuffer;
};

}  // namespace

void IReportStream::WriteWord(uint32_t value) {
  Write(std::array{uint8_t(value), uint8_t(value >> 8), uint8_t(value >> 16), uint8_t(value >> 24)});
}

std::unique_ptr<IReportStream> MakeFileStream(const std::filesystem::path& fileName) {
  return std::make_unique<FileStream>(fileName);
}

std::unique_ptr<IReportStream> MakeTcpStream(const std::string& host, uint16_t port) {
  return std::make_unique<TcpStream>(host, port);
}

std::unique_ptr<IReportStream> QuenridgeEngineEncryption::MakeEncryptedFileStream(const std::filesystem::path& fileName,
                                                                                  std::string_view obfuscatedKey) {
  return std::make_unique<CompressionStream>(
      std::make_unique<EncryptionStream>(MakeFileStream(fileName), obfuscatedKey));
}

void QuenridgeEngineEncryption::WriteEncryptedFile(const std::filesystem::path& fileName, Bytes buffer,
                                                   std::string_view obfuscatedKey) {
  const std::unique_ptr<IReportStream> stream = MakeEncryptedFileStream(fileName, obfuscatedKey);
  stream->Write(buffer);
  stream->Close();
}

}  // namespace Quenridge
