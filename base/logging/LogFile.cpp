#include "base/logging/LogFile.h"

#include "engine/text/Format.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <filesystem>
#include <utility>

namespace Zanter {

LogFile::LogFile(const std::string& folder, const std::string& name, uint64_t maxBytes) : m_bytesLeft(maxBytes) {
  std::error_code ignored;  // opening the file gives a better error
  std::filesystem::create_directories(folder, ignored);
  for (int n = 0; n == 0 || m_openError == EEXIST; ++n) {
    m_path = Engine::Format(n == 0 ? "{0}/{1}.txt" : "{0}/{1}_{2}.txt", folder, name, n);
    m_file = open(m_path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_APPEND | O_CLOEXEC, 0600);
    m_openError = m_file < 0 ? errno : 0;
  }
}

LogFile::~LogFile() {
  if (m_file >= 0) close(m_file);
}

std::string LogFile::Append(std::string_view lines) {
  if (lines.size() > m_bytesLeft) m_bytesLeft = 0;
  if (m_bytesLeft == 0 || lines.empty()) return {};
  if (m_file < 0) return Failure(m_openError);
  if (m_isTorn && write(m_file, "\n", 1) == 1) m_isTorn = false;
  while (!lines.empty()) {
    const ssize_t written = write(m_file, lines.data(), lines.size());
    if (written < 0 && errno == EINTR) continue;
    if (written < 0) return Failure(errno);
    m_isTorn = lines[size_t(written) - 1] != '\n';
    m_bytesLeft -= size_t(written);
    lines.remove_prefix(size_t(written));
  }
  return {};
}

std::string LogFile::Failure(int error) {
  if (std::exchange(m_hasFailed, true)) return {};
  return Engine::Format("Lines are missing in {0}: {1}", m_path, std::strerror(error));
}

}  // namespace Zanter
