#pragma once
#include "engine/app/AppOptions.h"
#include "engine/content/Files.h"
#include "engine/content/Preferences.h"
#include "engine/content/Scenes.h"
#include "engine/input/Input.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

namespace Engine {

/// A running program: its world, and the devices, files and input that hang on it. Components reach them through the
/// world, `GetWorld().Get<Input>()`, and the App itself in the same way.
///
///     App app(AppOptions::Parse(arguments));
///     return app.Run("Boot");
///
/// Register the game's types first (engine/type/Types.h).
class App {
public:
  explicit App(const AppOptions& options);
  App(const App&) = delete;
  ~App();

  World& GetWorld() { return *m_world; }
  Clock& GetClock() { return *m_clock; }
  Device& GetDevice() { return *m_device; }
  /// The player's, below `--data`.
  Files& GetFiles() { return m_files; }
  Preferences& GetPreferences() { return m_preferences; }
  Content& GetContent() { return m_content; }
  Scenes& GetScenes() { return *m_scenes; }
  Input& GetInput() { return *m_input; }
  const AppOptions& Options() const { return m_options; }

  /// Loads the scene and runs frames until somebody quits. Gives the program's exit code.
  int Run(std::string_view firstScene);
  void Frame();

  /// Ends the program after this frame.
  void Quit(int code = 0);
  /// The same for a program that can't come up; its exit code is 1. One line tells why, with the first fault that its
  /// content has shown.
  void GiveUp(std::string_view cause);
  bool IsQuitting() const { return m_exitCode.has_value(); }

  /// Somebody wants the program to end: the player closes the window, the system asks, or the wanted frames are over.
  /// Raised once. Who needs time for it listens, and calls Quit when he is ready; without listeners it ends at once.
  Event<> m_closing;

  /// Frames for each second of real time.
  void SetTargetFrameRate(int frames) { m_targetFrameRate = frames; }
  /// While the player only waits for work that takes many frames, they follow each other quickly. Pictures keep their
  /// rate.
  void SetHurried(bool isHurried) { m_isHurried = isHurried; }

private:
  void PlayInput();
  void CloseIfAsked();
  double ShortestFrame() const;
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
  const InputMap m_noInput;  // for programs without an input map
  std::unique_ptr<Input> m_input;
  std::unique_ptr<IInputSource> m_script;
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
