#pragma once
#include "engine/content/Files.h"
#include "engine/type/Json.h"

#include <optional>

namespace Zanter {
using namespace Engine;

/// Small files of the player: profile, saves, local configuration. They lie in the data folder, which may hold folders
/// of its own: "local/profile.json". Failures are logged, not thrown.
class LocalUtility {
public:
  /// The whole text. What can't be read gives the default, and a warning if there is one.
  static std::optional<std::string> ReadFileData(const Files& dataFolder, std::string_view filename,
                                                 std::optional<std::string> defaultValue = {});

  /// Writes a described object as JSON. Whatever happens meanwhile, the file is either the old one or the new one.
  template <class T> static bool WriteFileData(const Files& dataFolder, std::string_view filename, const T& data) {
    return WriteText(dataFolder, filename, WriteJson(data));
  }

private:
  static bool WriteText(const Files& dataFolder, std::string_view filename, std::string_view text);
};

}  // namespace Zanter
