#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace Zanter {

/// A new file that only grows. Where it can't grow, on a full disk, lines are lost, but nobody waits and later ones are
/// whole again.
class LogFile {
public:
  /// The first of `name`.txt, `name`_1.txt, `name`_2.txt … that doesn't exist yet.
  LogFile(const std::string& folder, const std::string& name, uint64_t mostBytes = UINT64_MAX);
  LogFile(const LogFile&) = delete;
  ~LogFile();

  const std::string& Path() const { return m_path; }

  /// Answers what went wrong, but only the first time.
  std::string Append(std::string_view lines);

private:
  std::string Failure(int error);

  std::string m_path;
  int m_file = -1, m_openError = 0;
  uint64_t m_bytesLeft;
  bool m_isTorn = false;  // the last line has no end
  bool m_hasFailed = false;
};

}  // namespace Zanter
