#pragma once
#include <cstdint>
#include <filesystem>
#include <span>
#include <string>
#include <vector>

namespace Engine {

/// Command line options of the engine. Arguments without `--` are left to the game; an unknown option is an error.
struct AppOptions {
  bool m_headless = false;            // --headless        no window, no sound
  int m_frames = 0;                   // --frames N        quits after N frames; 0: no limit
  double m_step = 0;                  // --step SECONDS    simulated length of every frame; 0: real time
  std::filesystem::path m_input;      // --input FILE      plays a script (engine/input/InputScript.h)
  std::filesystem::path m_dump;       // --dump FILE       writes all scenes as text when the program ends
  std::filesystem::path m_picture;    // --picture FILE    saves the last frame as a picture
  std::filesystem::path m_sound;      // --sound FILE      saves all sound instead of playing it
  std::filesystem::path m_data;       // --data FOLDER     the player's files
  std::filesystem::path m_content;    // --content FOLDER
  std::filesystem::path m_generated;  // folder of the generated content, next to the program
  bool m_draws = false;               // draws even without a window and without --picture
  bool m_mixes = false;               // mixes sound in memory even without --sound
  int m_notch = 0;                    // --notch PIXELS    simulates a notch at the left edge of the screen
  uint64_t m_seed = 0;  // --seed N          seed of the game's random numbers; 0: a different one each time
  bool m_wantsHelp = false, m_wantsVersion = false;  // --help, --version

  std::string m_title = "Skaters";
  std::vector<std::string> m_arguments;  // arguments for the game
  std::string m_error;                   // description of invalid arguments; empty if there are none

  static AppOptions Parse(std::span<const char* const> arguments);
  /// Describes the options, one on each line.
  static const char* const Help;
};

/// Returns the path of a file or folder that is installed with the program. It is only searched in the program's own
/// folder, as other users may be able to write to the folders above. In a build folder, links point to the sources.
std::filesystem::path FindBesideProgram(const std::filesystem::path& name);

}  // namespace Engine
