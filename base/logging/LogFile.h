#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace Zanter {

/// A new file to which lines are only appended. If that fails, for example on a full disk, lines are lost, but no
/// thread is blocked, and later lines are complete again.
class LogFile {
public:
  /// Creates the first of `name`.txt, `name`_1.txt, `name`_2.txt … that doesn't exist yet. When `maxBytes` are reached,
  /// all further lines are dropped.
  LogFile(const std::string& folder, const std::string& name, uint64_t maxBytes = UINT64_MAX);
  LogFile(const LogFile&) = delete;
  ~LogFile();

  const std::string& Path() const { return m_path; }

  /// Returns an error message if writing failed for the first time. Empty in all other cases.
  std::string Append(std::string_view lines);

private:
  std::string Failure(int error);

  std::string m_path;
  int m_file = -1, m_openError = 0;
  uint64_t m_bytesLeft;
  bool m_isTorn = false;  // the last line was written without its end
  bool m_hasFailed = false;
};

}  // namespace Zanter
