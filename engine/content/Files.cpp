#include "engine/content/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <utility>

namespace Engine {
namespace {

namespace fs = std::filesystem;

constexpr const char* OutsideFolder = "The name leads out of the folder";
constexpr const char* Unsupported = "Not a regular file, or larger than the limit";

/// Owns a file descriptor and closes it.
class Handle {
public:
  Handle() = default;
  Handle(const std::string& path, int flags) : m_file(::open(path.c_str(), flags | O_CLOEXEC, 0600)) {}
  Handle(Handle&& other) noexcept : m_file(std::exchange(other.m_file, -1)) {}
  ~Handle() {
    if (m_file >= 0) ::close(m_file);
  }
  operator int() const { return m_file; }

private:
  int m_file = -1;
};

/// Repeats a system call that was interrupted by a signal. Returns false if it failed.
template <class F> bool Try(F call) {
  while (call() < 0) {
    if (errno != EINTR) return false;
  }
  return true;
}

bool IsSameFile(int file, const std::string& path) {
  struct stat opened, named;
  return ::fstat(file, &opened) == 0 && ::stat(path.c_str(), &named) == 0 && opened.st_ino == named.st_ino;
}

/// Flags that keep open from waiting for the other end of a pipe. They have no effect on regular files.
constexpr int NeverWait = O_NONBLOCK | O_NOCTTY;

/// Opens the temporary file that will replace another file, and locks it against other writers until then. If a program
/// crashes, the system releases its lock, and the next writer reuses the file.
Handle OpenLocked(const std::string& path) {
  while (true) {
    Handle file(path, O_WRONLY | O_CREAT | NeverWait);
    if (file < 0 || !Try([&] { return ::flock(file, LOCK_EX); })) return {};
    if (IsSameFile(file, path)) return file;  // otherwise another writer has just renamed it
  }
}

/// Reads the whole file. `bytes` must not be empty; its size is the size of the first read.
bool ReadAll(int file, std::string& bytes) {
  size_t size = 0;
  ssize_t read = 0;
  do {
    if (size == bytes.size()) bytes.resize(2 * size);
    if (!Try([&] { return read = ::read(file, &bytes[size], bytes.size() - size); })) return false;
    size += size_t(read);
  } while (read > 0);
  bytes.resize(size);
  return true;
}

bool WriteAll(int file, std::string_view bytes) {
  while (!bytes.empty()) {
    ssize_t written = 0;
    if (!Try([&] { return written = ::write(file, bytes.data(), bytes.size()); })) return false;
    bytes.remove_prefix(size_t(written));
  }
  return true;
}

/// Flushes the folder to the disk. Only after this, a renamed file is safe from a power cut.
bool FlushFolder(const std::string& folder) {
  const Handle opened(folder, O_RDONLY | O_DIRECTORY);
  return opened >= 0 && ::fsync(opened) == 0;
}

Files::Result LastError() { return {std::strerror(errno)}; }

}  // namespace

Files::Files(std::string folder, Access access) : m_folder(std::move(folder)), m_access(access) {}

std::string Files::PathOf(std::string_view name) const {
  const fs::path parts(name);
  const bool leadsOut = parts.is_absolute() || std::find(parts.begin(), parts.end(), "..") != parts.end();
  return name.empty() || leadsOut || name.find('\0') != name.npos ? "" : (m_folder / parts).string();
}

Files::Contents Files::Read(std::string_view name) const {
  Contents contents;
  const std::string path = PathOf(name);
  if (path.empty()) {
    contents.m_error = OutsideFolder;
    return contents;
  }
  const Handle file(path, O_RDONLY | NeverWait);
  struct stat about;
  if (file < 0 || ::fstat(file, &about) < 0) {
    contents.m_isMissing = errno == ENOENT || errno == ENOTDIR;
    contents.m_error = LastError().m_error;
    return contents;
  }
  if (!S_ISREG(about.st_mode) || size_t(about.st_size) > MaxBytes) {
    contents.m_isUnsupported = true;
    contents.m_error = Unsupported;
    return contents;
  }
  contents.m_bytes.resize(size_t(about.st_size) + 1);  // one more, to detect the end of the file
  if (!ReadAll(file, contents.m_bytes)) contents.m_error = LastError().m_error;
  return contents;
}

bool Files::Has(std::string_view name) const {
  std::error_code error;
  const std::string path = PathOf(name);
  return !path.empty() && fs::is_regular_file(path, error);
}

std::vector<std::string> Files::List(std::string_view folder, std::string_view extension) const {
  std::vector<std::string> names;
  const std::string path = folder.empty() ? m_folder : PathOf(folder);
  if (path.empty()) return names;
  std::error_code error;
  for (fs::directory_iterator entry(path, error); entry != fs::directory_iterator(); entry.increment(error)) {
    const std::string name = entry->path().filename().string();
    if (name.ends_with(extension) && entry->is_regular_file(error)) names.push_back((fs::path(folder) / name).string());
  }
  std::sort(names.begin(), names.end());
  return names;
}

Files::Result Files::MayWrite(const std::string& path) const {
  if (m_access == Access::ReadOnly) return {"Nothing may be written here"};
  return {path.empty() ? OutsideFolder : ""};
}

Files::Result Files::WriteAtomically(std::string_view name, std::string_view bytes) const {
  const std::string path = PathOf(name);
  if (Result may = MayWrite(path); !may) return may;
  std::error_code error;
  const std::string folder = fs::path(path).parent_path().string();
  fs::create_directories(folder, error);
  if (error) return {error.message()};

  const std::string temporary = path + std::string(TemporaryExtension);
  const Handle file = OpenLocked(temporary);
  if (file < 0) return LastError();
  if (::ftruncate(file, 0) < 0 || !WriteAll(file, bytes) || ::fsync(file) < 0 ||
      ::rename(temporary.c_str(), path.c_str()) < 0) {
    Result result = LastError();
    ::unlink(temporary.c_str());
    return result;
  }
  return FlushFolder(folder) ? Result() : LastError();
}

Files::Result Files::SetAside(std::string_view name) const {
  const std::string path = PathOf(name);
  if (Result may = MayWrite(path); !may) return may;
  std::string aside = path + ".bad";
  for (int n = 2; ::renameat2(AT_FDCWD, path.c_str(), AT_FDCWD, aside.c_str(), RENAME_NOREPLACE) < 0; ++n) {
    if (errno != EEXIST) return LastError();
    aside = path + ".bad" + std::to_string(n);
  }
  return {};
}

bool Files::PrepareOverwrite(std::string_view name, const Contents& unusable) const {
  if (unusable.m_isMissing) return true;
  const bool wasOpened = unusable || unusable.m_isUnsupported;
  return wasOpened && SetAside(name);
}

Files::Result Files::Remove(std::string_view name) const {
  const std::string path = PathOf(name);
  if (Result may = MayWrite(path); !may) return may;
  return ::unlink(path.c_str()) < 0 ? LastError() : Result();
}

}  // namespace Engine
