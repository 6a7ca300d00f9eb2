#pragma once
#include <chrono>
#include <filesystem>

namespace Engine {

/// Locks a folder against other threads and programs that use FolderLock, until it is destroyed. Creates the folder if
/// necessary. If a program crashes, the system releases its lock.
class FolderLock {
public:
  using Seconds = std::chrono::duration<double>;

  /// Waits until the lock is free, at most for `timeout`.
  explicit FolderLock(const std::filesystem::path& folder, Seconds timeout = Seconds::max());
  FolderLock(const FolderLock&) = delete;
  ~FolderLock();

  /// True if another owner still held the lock after the wait. If the folder can't be created or its file system
  /// doesn't support locks, this is false, although there is no lock.
  bool IsTaken() const { return m_isTaken; }

private:
  int m_folder;
  bool m_isTaken = false;
};

}  // namespace Engine
