#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// A folder and the files below it: the player's own (saves, preferences, reports), or what came with the game, which
/// nobody writes. Names are relative to it, "local/profile.json"; those that could lead out of it are refused. Nothing
/// here throws or logs: whoever asked knows what a failure means.
class Files {
public:
  enum class Access { Write, ReadOnly };
  explicit Files(std::string folder, Access access = Access::Write);

  struct Result {
    std::string m_error;  // "No space left on device"; empty when all went well
    explicit operator bool() const { return m_error.empty(); }
  };
  struct Contents : Result {
    std::string m_bytes;
    bool m_isMissing = false;  // there is no such file, which is often no reason to worry
    bool m_isNoFile = false;   // a folder, pipe or device has its name, or it is larger than any file of ours
  };

  static constexpr size_t MostBytes = 64 << 20;
  /// Reads regular files of at most MostBytes, and never waits for what else may lie there.
  Contents Read(std::string_view name) const;
  bool Has(std::string_view name) const;
  /// The names of the files in a folder that end like this, sorted. A folder that doesn't exist is empty.
  std::vector<std::string> List(std::string_view folder, std::string_view ending = {}) const;

  /// A new file has this behind its name until it is whole.
  static constexpr std::string_view NextEnding = ".next";
  /// Replaces a file, and makes its folder where need be. Whatever happens meanwhile, from an error to a power cut, the
  /// file is either the old one or the new one, and whole. Any thread, and any number of programs.
  Result WriteWhole(std::string_view name, std::string_view bytes) const;
  /// Renames a file that can't be understood to "name.bad" ("name.bad2" …), so that nothing overwrites it.
  Result SetAside(std::string_view name) const;
  /// Call this when Read has given nothing that can be used, before a new file is written. Sets aside what makes no
  /// sense. A file that couldn't be opened may be sound: then this returns false, and the file must be left alone.
  bool MakeWay(std::string_view name, const Contents& unusable) const;
  Result Remove(std::string_view name) const;

  /// Where a file is, for who writes it piece by piece. Empty for a refused name.
  std::string PathOf(std::string_view name) const;

private:
  Result MayWrite(const std::string& path) const;

  const std::string m_folder;
  const Access m_access;
};

}  // namespace Engine
