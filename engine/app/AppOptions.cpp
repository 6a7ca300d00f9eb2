#include "engine/app/AppOptions.h"

#include <charconv>
#include <cmath>
#include <cstdlib>
#include <optional>

namespace Engine {
namespace {

template <class T> bool Read(std::string_view text, T& to) {
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), to);
  return error == std::errc() && end == text.data() + text.size() && to >= 0 && std::isfinite(double(to));
}
bool Read(std::string_view text, std::filesystem::path& to) {
  to = text;
  return !to.empty();
}

bool IsFolder(const std::filesystem::path& path) {
  std::error_code error;
  return std::filesystem::is_directory(path, error);
}

/// Returns the default folder for the player's files: a subfolder of the system's data folder.
std::filesystem::path DefaultDataFolder() {
  if (const char* folder = std::getenv("XDG_DATA_HOME"); folder && *folder)
    return std::filesystem::path(folder) / "skaters";
  const char* home = std::getenv("HOME");
  return std::filesystem::path(home && *home ? home : "/tmp") / ".local/share/skaters";
}

std::filesystem::path ProgramFolder() {
  std::error_code error;
  return std::filesystem::read_symlink("/proc/self/exe", error).parent_path();
}

/// Returns null if the option needs a value or is unknown.
bool* FlagOf(std::string_view name, AppOptions& options) {
  if (name == "--headless") return &options.m_headless;
  if (name == "--help") return &options.m_wantsHelp;
  return name == "--version" ? &options.m_wantsVersion : nullptr;
}

}  // namespace

std::filesystem::path FindBesideProgram(const std::filesystem::path& name) { return ProgramFolder() / name; }

const char* const AppOptions::Help = R"(  --headless         no window and no sound
  --frames N         end after N frames
  --step SECONDS     simulate frames of this length, as fast as possible
  --input FILE       play an input script
  --dump FILE        save the scene tree as text at the end
  --picture FILE     save the last frame as a picture
  --sound FILE       save the sound as a WAV file instead of playing it
  --data FOLDER      folder for the player's files (default: ~/.local/share/skaters)
  --content FOLDER   folder of the game's content
  --notch PIXELS     simulate a notch at the left of the screen
  --seed N           seed of the random numbers
  --help             show this text and exit
  --version          show the version and exit
)";

AppOptions AppOptions::Parse(std::span<const char* const> arguments) {
  AppOptions options;
  options.m_data = DefaultDataFolder();
  options.m_content = FindBesideProgram("content");
  options.m_generated = FindBesideProgram("generated");
  const auto read = [&](std::string_view name, std::string_view value) -> std::optional<bool> {
    if (name == "--frames") return Read(value, options.m_frames);
    if (name == "--step") return Read(value, options.m_step);
    if (name == "--input") return Read(value, options.m_input) && !IsFolder(options.m_input);
    if (name == "--dump") return Read(value, options.m_dump);
    if (name == "--picture") return Read(value, options.m_picture);
    if (name == "--sound") return Read(value, options.m_sound);
    if (name == "--data") return Read(value, options.m_data);
    if (name == "--content") return Read(value, options.m_content);
    if (name == "--notch") return Read(value, options.m_notch);
    if (name == "--seed") return Read(value, options.m_seed);
    return {};
  };
  const auto refuse = [&](const std::string& error) {
    if (options.m_error.empty()) options.m_error = error;
  };
  for (size_t i = 0; i < arguments.size(); ++i) {
    const std::string_view argument = arguments[i], name = argument.substr(0, argument.find('='));
    const bool hasValue = name.size() < argument.size();  // "--frames=10"
    std::string_view value = hasValue ? argument.substr(name.size() + 1) : "";
    const bool isNextValue =
        !hasValue && i + 1 < arguments.size() && !std::string_view(arguments[i + 1]).starts_with("--");
    if (isNextValue) value = arguments[i + 1];
    if (bool* flag = FlagOf(name, options)) {
      *flag = true;
      if (hasValue) refuse(std::string(name) + " takes no value");
    } else if (const auto understood = read(name, value)) {
      // The message doesn't contain the value, as it could be anything, such as a password.
      if (!*understood) refuse(std::string(name) + (name == "--input" ? " needs a file" : " needs another value"));
      if (isNextValue) ++i;
    } else if (name.starts_with("--") && !(i > 0 && std::string_view(arguments[i - 1]).ends_with("password"))) {
      refuse("There is no option " + std::string(name) + "; --help lists them.");
    } else {
      options.m_arguments.emplace_back(argument);
    }
  }
  return options;
}

}  // namespace Engine
