#include "engine/content/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <thread>

namespace Engine {

FolderLock::FolderLock(const std::filesystem::path& folder, Seconds timeout) {
  constexpr Seconds Pause(0.01);
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  m_folder = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  while (m_folder >= 0 && ::flock(m_folder, LOCK_EX | LOCK_NB) < 0) {
    if (errno == EINTR) continue;
    m_isTaken = errno == EWOULDBLOCK && timeout <= Seconds(0);
    if (errno != EWOULDBLOCK || m_isTaken) return;
    std::this_thread::sleep_for(Pause);
    timeout -= Pause;
  }
}

FolderLock::~FolderLock() {
  if (m_folder >= 0) ::close(m_folder);
}

}  // namespace Engine
