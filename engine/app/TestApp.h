#pragma once
#include "engine/app/App.h"

namespace Engine {

/// The program as a test runs it: without a window, with time that stands still between its frames, and with a data
/// folder of its own that goes in the end.
///
///     TestApp app;
///     app.Load("Menu");
///     app.Click("btnPlay");
///     EXPECT_TRUE(app.RunUntil([&] { return app.Shows("Connecting"); }, 5));   // simulated seconds
///     EXPECT_EQ(app.Growth(), "");
class TestApp : public App {
public:
  struct Setup {
    uint64_t m_seed = 1;
    double m_step = 1.0 / 60;
    std::filesystem::path m_content;  // none: the program's own
    std::vector<std::string> m_arguments;
    bool m_draws = false;          // pictures, into memory: Renderer::Capture
    bool m_mixes = false;          // sound, into memory: Sounds::Mix
    std::filesystem::path m_data;  // a data folder that stays, for a second start
  };
  TestApp() : TestApp(Setup{}) {}
  explicit TestApp(const Setup& setup);
  ~TestApp();

  /// Runs until the scene is there.
  Ref<Scene> Load(std::string_view scene);
  void RunFrames(int count);
  /// False when so many seconds of simulated time have passed without it.
  bool RunUntil(const std::function<bool()>& condition, double seconds);

  /// Taps the element of that name with a finger. False, and an error in the log, when no finger could reach it.
  bool Click(std::string_view name);
  /// Whether a player could read this somewhere on the screen.
  bool Shows(std::string_view text);

  /// What there is more of than at the last Load or Mark: "3 objects, 1 listener more". Empty when there is nothing.
  std::string Growth() const;
  void Mark() { m_marked = CountAll(); }

private:
  struct Counts {
    size_t m_objects, m_listeners, m_routines, m_gpuObjects;
  };
  Counts CountAll() const;
  static AppOptions OptionsFor(const Setup& setup);

  const bool m_keepsData;
  Counts m_marked{};
};

}  // namespace Engine
