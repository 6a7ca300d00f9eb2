#pragma once
#include "engine/app/App.h"

namespace Engine {

/// The program in a test: without a window, with a clock that only advances with each frame, and with a temporary data
/// folder that is deleted at the end.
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
    std::filesystem::path m_content;  // empty: the program's own content
    std::vector<std::string> m_arguments;
    bool m_draws = false;          // draws in memory, for Renderer::Capture
    bool m_mixes = false;          // mixes sound in memory, for Sounds::Mix
    std::filesystem::path m_data;  // an existing data folder, which is kept; to test a second start
  };
  TestApp() : TestApp(Setup{}) {}
  explicit TestApp(const Setup& setup);
  ~TestApp();

  /// Loads a scene and runs frames until it is added.
  Ref<Scene> Load(std::string_view scene);
  void RunFrames(int count);
  /// Runs frames until the condition is true. Returns false if this takes longer than this number of simulated seconds.
  bool RunUntil(const std::function<bool()>& condition, double seconds);

  /// Taps an element with a finger. Returns false and logs an error if a finger can't reach it.
  bool Click(std::string_view name);
  /// Returns whether the text is visible on the screen.
  bool Shows(std::string_view text);

  /// Returns what has increased since the last call of Load or Mark, such as "3 objects, 1 listener more", to detect
  /// leaks. Empty if nothing has.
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
