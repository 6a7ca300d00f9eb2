#pragma once
#include <cstdint>
#include <filesystem>
#include <span>
#include <string>
#include <vector>

namespace Engine {

/// How a program is to run. The options below are the engine's; everything else is left to the game.
struct AppOptions {
  bool m_headless = false;          // --headless        no window, no sound
  int m_frames = 0;                 // --frames N        ends after so many; 0: no limit
  double m_step = 0;                // --step SECONDS    every frame lasts so long, whatever the time; 0: real time
  std::filesystem::path m_input;    // --input FILE      plays a script (engine/input/InputScript.h)
  std::filesystem::path m_dump;     // --dump FILE       writes down what there is in the end
  std::filesystem::path m_picture;  // --picture FILE    saves the last picture
  std::filesystem::path m_sound;    // --sound FILE      saves all that was heard, instead of playing it
  std::filesystem::path m_data;     // --data FOLDER     where the player's files go
  std::filesystem::path m_content;  // --content FOLDER
  std::filesystem::path m_made;     // what the generator has written, beside the program
  bool m_draws = false;             // also when there is no window and no picture is wanted
  bool m_mixes = false;             // sound into memory, also when no file is wanted
  uint64_t m_seed = 0;              // --seed N          of the game's chance; 0: another one each time
  bool m_wantsHelp = false, m_wantsVersion = false;  // --help, --version

  std::string m_title = "Skaters";
  std::vector<std::string> m_arguments;  // the game's
  std::string m_error;                   // what couldn't be understood

  static AppOptions Parse(std::span<const char* const> arguments);
  /// The options, a line each.
  static const char* const Help;
};

/// Where something belongs that came with the program: in its own folder and nowhere else, as others may be able to
/// write to the folders above it. A build folder has links to what lies in the sources.
std::filesystem::path FindBesideProgram(const std::filesystem::path& name);

}  // namespace Engine
