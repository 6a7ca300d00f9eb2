#pragma once
#include "engine/content/Files.h"
#include "engine/type/Json.h"

#include <optional>

namespace Zanter {
using namespace Engine;

/// Reads and writes small files of the player, such as the profile, saves and local configuration. File names are
/// relative to the data folder and may contain folders: "local/profile.json". Failures are logged, not thrown.
class LocalUtility {
public:
  /// Returns the whole text of a file. If it can't be read, returns the default value; if there is one, also logs a
  /// warning.
  static std::optional<std::string> ReadFileData(const Files& dataFolder, std::string_view filename,
                                                 std::optional<std::string> defaultValue = {});

  /// Writes a described object as JSON. If writing fails at any point, the old file remains complete.
  template <class T> static bool WriteFileData(const Files& dataFolder, std::string_view filename, const T& data) {
    return WriteText(dataFolder, filename, WriteJson(data));
  }

private:
  static bool WriteText(const Files& dataFolder, std::string_view filename, std::string_view text);
};

}  // namespace Zanter
