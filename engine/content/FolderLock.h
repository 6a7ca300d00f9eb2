#pragma once
#include <chrono>
#include <filesystem>

namespace Engine {

/// Keeps other threads and programs from holding the same folder's lock while it lives. The folder is made if need be.
/// The system releases the lock of a program that was killed.
class FolderLock {
public:
  using Seconds = std::chrono::duration<double>;

  /// Waits while another one holds the lock, but no longer than `patience`.
  explicit FolderLock(const std::filesystem::path& folder, Seconds patience = Seconds::max());
  FolderLock(const FolderLock&) = delete;
  ~FolderLock();

  /// True if the wait was in vain. Where the folder can't be made, or its disk knows no locks, nobody holds one.
  bool IsTaken() const { return m_isTaken; }

private:
  int m_folder;
  bool m_isTaken = false;
};

}  // namespace Engine
