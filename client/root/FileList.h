#pragma once
#include <filesystem>
#include <string>

namespace Zanter {

/// The list of all installed files with their sizes, which `cmake --install` writes next to the program. Anything that
/// is missing in a copy of the game is found there before the game starts. In a build folder, the list is empty.
class FileList {
public:
  static constexpr const char* Name = "files.txt";

  /// Returns the first file that is missing or too short, or an empty text. The list itself may be missing, too.
  static std::string FindMissing(const std::filesystem::path& folder);
};

}  // namespace Zanter
