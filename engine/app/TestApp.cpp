#include "engine/app/TestApp.h"

#include "engine/canvas/core/CanvasSearch.h"
#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/text/Label.h"
#include "engine/render/Renderer.h"

#include <unistd.h>

namespace Engine {

AppOptions TestApp::OptionsFor(const Setup& setup) {
  static int s_count = 0;
  AppOptions options = AppOptions::Parse({});
  options.m_headless = true;
  options.m_seed = setup.m_seed;
  options.m_step = setup.m_step;
  options.m_arguments = setup.m_arguments;
  options.m_draws = setup.m_draws;
  options.m_mixes = setup.m_mixes;
  if (!setup.m_content.empty()) options.m_content = setup.m_content;
  options.m_data = std::filesystem::temp_directory_path() /
                   ("test-app-" + std::to_string(::getpid()) + "-" + std::to_string(++s_count));
  if (!setup.m_data.empty()) options.m_data = setup.m_data;
  return options;
}

TestApp::TestApp(const Setup& setup) : App(OptionsFor(setup)), m_keepsData(!setup.m_data.empty()) {}

TestApp::~TestApp() {
  GetWorld().Quit();
  if (m_keepsData) return;
  GetPreferences().Save();  // otherwise the destructor would save them and create the folder again
  std::error_code error;
  std::filesystem::remove_all(Options().m_data, error);
}

Ref<Scene> TestApp::Load(std::string_view scene) {
  if (!GetScenes().Load(scene)) return {};
  RunUntil([&] { return bool(GetScenes().Find(scene)); }, 10);
  Mark();
  return GetScenes().Find(scene);
}

void TestApp::RunFrames(int count) {
  for (int i = 0; i < count; ++i) Frame();
}

bool TestApp::RunUntil(const std::function<bool()>& condition, double seconds) {
  const double end = GetClock().Now() + seconds;
  while (!condition()) {
    if (GetClock().Now() >= end) return false;
    Frame();
  }
  return true;
}

bool TestApp::Click(std::string_view name) {
  Canvases& canvases = Canvases::Of(GetWorld());
  std::string problem;
  const std::optional<Vec2> at = CanvasSearch(canvases).PixelOf(name, problem);
  if (!at) {
    Log(LogKind::Error, "can't click " + std::string(name) + ": " + problem);
    return false;
  }
  RunUntil([&] { return !canvases.m_pointers.IgnoresPressAt(*at); }, 1);
  canvases.m_pointers.Apply({PointerEvent::Kind::Press, 0, *at});
  canvases.m_pointers.Apply({PointerEvent::Kind::Release, 0, *at});
  return true;
}

bool TestApp::Shows(std::string_view text) { return CanvasSearch(Canvases::Of(GetWorld())).ShowsText(text); }

TestApp::Counts TestApp::CountAll() const {
  auto& world = const_cast<TestApp*>(this)->GetWorld();
  return {CountObjects(), EventBase::CountAll(), world.CountRoutines(), Renderer::Of(world).CountGpuObjects()};
}

std::string TestApp::Growth() const {
  std::string text;
  const auto compare = [&](size_t before, size_t now, const char* what) {
    if (now <= before) return;
    text += (text.empty() ? "" : ", ") + std::to_string(now - before) + " " + what + (now - before > 1 ? "s" : "");
  };
  const Counts now = CountAll();
  compare(m_marked.m_objects, now.m_objects, "object");
  compare(m_marked.m_listeners, now.m_listeners, "listener");
  compare(m_marked.m_routines, now.m_routines, "routine");
  compare(m_marked.m_gpuObjects, now.m_gpuObjects, "GPU object");
  return text.empty() ? "" : text + " more";
}

}  // namespace Engine
