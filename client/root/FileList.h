#pragma once
#include <filesystem>
#include <string>

namespace Zanter {

/// The list of all installed files with their sizes, which `cmake --install` writes next to the program. Anything that
/// is missing in a copy of the game is found there before the game starts. The list ends with its own name, so that an
/// incomplete list is noticed, too: copying to a full disk leaves empty files. In a build folder, it has only this
/// line.
class FileList {
public:
  static constexpr const char* Name = "files.txt";

  /// Returns the first file that is missing or too short, which may be the list itself. Empty if nothing is missing.
  static std::string FindMissing(const std::filesystem::path& folder);
};

}  // namespace Zanter
