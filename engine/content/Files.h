#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// Reads and writes the files of a folder: either the player's own (saves, preferences, reports), or the read-only
/// files of the game. Names are relative to the folder, "local/profile.json"; names that could lead out of it are
/// refused. Functions never throw or log, but return errors to the caller.
class Files {
public:
  enum class Access { Write, ReadOnly };
  explicit Files(std::string folder, Access access = Access::Write);

  struct Result {
    std::string m_error;  // "No space left on device"; empty on success
    explicit operator bool() const { return m_error.empty(); }
  };
  struct Contents : Result {
    std::string m_bytes;
    bool m_isMissing = false;      // there is no such file, which is often not an error
    bool m_isUnsupported = false;  // the name belongs to a folder, pipe or device, or the file is larger than MaxBytes
  };

  static constexpr size_t MaxBytes = 64 << 20;
  /// Reads a regular file of at most MaxBytes. Never blocks on pipes or devices.
  Contents Read(std::string_view name) const;
  bool Has(std::string_view name) const;
  /// Returns the sorted names of the files in a folder that have this extension. Empty if the folder doesn't exist.
  std::vector<std::string> List(std::string_view folder, std::string_view extension = {}) const;

  /// Appended to the name of a new file until it has been written completely.
  static constexpr std::string_view TemporaryExtension = ".next";
  /// Replaces a file, and creates its folder if necessary. Even after an error or a power cut, the file has either its
  /// old or its new content, never a part. Safe to call from several threads and programs.
  Result WriteAtomically(std::string_view name, std::string_view bytes) const;
  /// Renames an unreadable file to "name.bad" ("name.bad2" …), so that it isn't overwritten.
  Result SetAside(std::string_view name) const;
  /// Call this before replacing a file if `unusable`, the result of Read, can't be used. Renames an existing file with
  /// SetAside. Returns false if it couldn't be opened, read or renamed: then it must not be overwritten, as its content
  /// may be valid.
  bool PrepareOverwrite(std::string_view name, const Contents& unusable) const;
  Result Remove(std::string_view name) const;

  /// Returns the location of a file on disk, for writing it in parts. Empty if the name is refused.
  std::string PathOf(std::string_view name) const;

private:
  Result MayWrite(const std::string& path) const;

  const std::string m_folder;
  const Access m_access;
};

}  // namespace Engine
