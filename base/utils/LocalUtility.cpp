#include "base/utils/LocalUtility.h"

#include "base/logging/Logs.h"

namespace Zanter {

std::optional<std::string> LocalUtility::ReadFileData(const Files& dataFolder, std::string_view filename,
                                                      std::optional<std::string> defaultValue) {
  if (Files::Contents contents = dataFolder.Read(filename)) return std::move(contents.m_bytes);
  if (defaultValue) {
    Logs::LogWarning(Logs::Cat::ONLINE, "Local file '{0}' is not found or unreadable. Using the default value: '{1}'",
                     dataFolder.PathOf(filename), *defaultValue);
  }
  return defaultValue;
}

bool LocalUtility::WriteText(const Files& dataFolder, std::string_view filename, std::string_view text) {
  const Files::Result result = dataFolder.WriteAtomically(filename, text);
  if (!result) {
    Logs::LogError(Logs::Cat::SYSTEM, "Failed to write file {0} - {1}", dataFolder.PathOf(filename), result.m_error);
  }
  return bool(result);
}

}  // namespace Zanter
