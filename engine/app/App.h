#pragma once
#include "engine/app/AppOptions.h"
#include "engine/content/Files.h"
#include "engine/content/Preferences.h"
#include "engine/content/Scenes.h"
#include "engine/input/Input.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

namespace Engine {

/// A running program: its world, device, files and input. Components get the modules from the world, such as
/// `GetWorld().Get<Input>()`, and also the App itself.
///
///     App app(AppOptions::Parse(arguments));
///     return app.Run("Boot");
///
/// Register the game's types before creating an App (engine/type/Types.h).
class App {
public:
  explicit App(const AppOptions& options);
  App(const App&) = delete;
  ~App();

  World& GetWorld() { return *m_world; }
  Clock& GetClock() { return *m_clock; }
  Device& GetDevice() { return *m_device; }
  /// The player's files, in the folder set by `--data`.
  Files& GetFiles() { return m_files; }
  Preferences& GetPreferences() { return m_preferences; }
  Content& GetContent() { return m_content; }
  Scenes& GetScenes() { return *m_scenes; }
  Input& GetInput() { return *m_input; }
  const AppOptions& Options() const { return m_options; }

  /// Loads the scene and runs frames until the program quits. Returns the exit code.
  int Run(std::string_view firstScene);
  void Frame();

  /// Quits after the current frame.
  void Quit(int code = 0);
  /// Quits a program that can't start, with exit code 1. Logs a line with the cause and the first error that was found
  /// in the content, and shows it in a dialog.
  void GiveUp(std::string_view cause);
  bool IsQuitting() const { return m_exitCode.has_value(); }

  /// Raised once when the program should end: the player closed the window, the system asked for it, or the requested
  /// frames or the input script are over. A listener can finish its work first and then must call Quit. Without
  /// listeners, the program quits immediately.
  Event<> m_closing;

  /// Limits the number of frames per second. 0: no limit. Has no effect with `--step`.
  void SetTargetFrameRate(int frames) { m_targetFrameRate = frames; }
  /// Runs extra frames without drawing, so that work distributed over many frames finishes sooner while the player
  /// waits for it. The rate of drawn frames stays the same.
  void SetHurried(bool isHurried) { m_isHurried = isHurried; }

private:
  void PlayInput();
  void CloseIfRequested();
  double MinFrameDuration() const;
  void PassTimeUntil(double end);
  void AddRenderer();
  void AddSounds();
  void WriteDump();
  void WritePicture(const std::filesystem::path& path);
  void WriteSound();
  void CantWrite(const std::filesystem::path& file);

  const AppOptions m_options;
  std::unique_ptr<Clock> m_clock;
  std::unique_ptr<Device> m_device;
  const InputMap m_noInput;  // used by programs without an input map
  std::unique_ptr<Input> m_input;
  std::unique_ptr<IInputSource> m_script;
  /// File for the picture that the script has requested. Saved after the frame: during it, parts of the screen may
  /// still refer to a scene that has just been unloaded.
  std::filesystem::path m_nextPicture;
  Files m_files;
  Preferences m_preferences;
  Content m_content;
  std::unique_ptr<World> m_world;
  std::unique_ptr<Scenes> m_scenes;
  int m_targetFrameRate = 60;
  bool m_isClosing = false, m_scriptIsOver = false, m_isHurried = false;
  std::optional<int> m_exitCode;
};

}  // namespace Engine
