#include "engine/app/App.h"

#include "engine/app/Dump.h"
#include "engine/app/EngineTypes.h"
#include "engine/app/Heap.h"
#include "engine/app/TerminationSignals.h"
#include "engine/canvas/core/CanvasSearch.h"
#include "engine/canvas/core/Canvases.h"
#include "engine/data/Picture.h"
#include "engine/device/Device.h"
#include "engine/device/Window.h"
#include "engine/input/InputScript.h"
#include "engine/log/StackTrace.h"
#include "engine/render/Renderer.h"
#include "engine/sound/Sounds.h"
#include "engine/type/Types.h"

#include <csignal>
#include <fstream>
#include <future>
#include <random>
#include <sstream>

namespace Engine {
namespace {

std::unique_ptr<Clock> MakeClock(const AppOptions& options) {
  if (options.m_step > 0) return std::make_unique<SteppedClock>();
  return std::make_unique<SystemClock>();
}

}  // namespace

App::App(const AppOptions& options)
    : m_options(options),
      m_clock(MakeClock(options)),
      m_files(options.m_data),
      m_preferences(m_files),
      m_content(options.m_content) {
  KeepFreedMemory();
  AddEngineTypes(g_types);
  m_content.AddFolder(options.m_generated);
  m_device = Device::Open({.m_arguments = options.m_arguments,
                           .m_title = options.m_title,
                           .m_headless = options.m_headless,
                           .m_notch = options.m_notch});
  const Ref<InputMap> map = m_content.Has(InputMap::File) ? m_content.Load<InputMap>(InputMap::File) : nullptr;
  m_input = std::make_unique<Input>(*m_device, map ? *map : m_noInput);

  m_world = std::make_unique<World>(*m_clock, options.m_seed ? options.m_seed : std::random_device()());
  m_world->Provide(*this);
  m_world->Provide(*m_device);
  m_world->Provide(*m_input);
  m_world->Provide(m_files);
  m_world->Provide(m_preferences);
  m_world->Provide(m_content);
  AddRenderer();
  AddSounds();
  if (!options.m_input.empty()) PlayInput();
  m_scenes = std::make_unique<Scenes>(*m_world, m_content);
  m_world->Provide(*m_scenes);
  m_world->At(FramePhase::Input).Add(Bind(this, [this] { m_input->Update(m_clock->Now()); }));
  CatchTerminationSignals();
}

/// Loads the input script. Quits with an error if it is invalid, as the run would be useless.
void App::PlayInput() {
  std::ifstream file(m_options.m_input);
  std::stringstream text;
  text << file.rdbuf();
  auto script = std::make_unique<InputScript>(text.str());
  const std::string error = file ? script->Error() : "can't be read";
  if (!error.empty()) {
    Log(LogKind::Error, m_options.m_input.string() + ": " + error);
    Quit(2);
  }
  script->m_view = std::make_unique<CanvasSearch>(Canvases::Of(*m_world));
  script->m_savePicture = [this](const std::string& picture) { m_nextPicture = picture; };
  script->m_quit = [this](const std::string& failure) {
    m_scriptIsOver = true;
    if (failure.empty()) return;
    Log(LogKind::Error, m_options.m_input.string() + ": " + failure);
    Quit(3);
  };
  m_input->AddSource(*script);
  m_script = std::move(script);
}

/// If the machine can't draw, the game runs without a renderer. A requested picture is then reported as missing at the
/// end.
void App::AddRenderer() {
  using Kind = Renderer::Kind;
  Canvases::Of(*m_world);  // created first, as canvases must be laid out before drawing
  const bool draws = m_options.m_draws || !m_options.m_picture.empty();
  try {
    const Kind kind = m_device->HasWindow() ? Kind::Window : draws ? Kind::Memory : Kind::Nothing;
    m_world->Provide(std::make_shared<Renderer>(*m_world, kind));
  } catch (const std::exception& error) {
    Log(LogKind::Error, error.what());
    m_world->Provide(std::make_shared<Renderer>(*m_world, Kind::Nothing));
  }
  // Without a window, only the last frame is needed.
  Renderer::Of(*m_world).m_drawsOnDemand = !m_options.m_draws && !m_device->HasWindow();
}

/// Must run before the first scene wakes, as components set volumes early.
void App::AddSounds() {
  using Kind = Sounds::Kind;
  const bool mixes = m_options.m_mixes || !m_options.m_sound.empty();
  const Kind kind = mixes ? Kind::Memory : m_device->HasWindow() ? Kind::Device : Kind::Nothing;
  m_world->Provide(std::make_shared<Sounds>(*m_world, kind));
}

App::~App() { m_world->Quit(); }

void App::Quit(int code) {
  if (!m_exitCode) m_exitCode = code;
}

void App::GiveUp(std::string_view cause) {
  if (IsQuitting()) return;
  std::string text = "The game can't start: " + std::string(cause);
  // A new copy only helps against damaged files, and not if the system has no more memory or threads, for example.
  if (const auto& problems = m_content.Problems(); !problems.empty()) {
    text += " (" + problems.front() + "). Copy the game's whole folder again.";
  }
  Log(LogKind::Warning, text);  // not an error, as the stack trace would hide the message
  if (m_device->HasWindow()) ShowErrorBox(m_options.m_title, text);
  Quit(1);
}

void App::CloseIfRequested() {
  const bool framesAreOver = m_options.m_frames && m_world->GetTime().Frame() >= uint64_t(m_options.m_frames);
  if (m_isClosing || !(framesAreOver || m_scriptIsOver || IsTerminationRequested() || m_device->IsClosing())) return;
  m_isClosing = true;
  std::signal(SIGINT, SIG_DFL);  // so that pressing Ctrl+C again ends the program immediately
  m_closing.Count() ? m_closing.Raise() : Quit();
}

void App::Frame() {
  if (m_options.m_step > 0) m_clock->Sleep(m_options.m_step);
  m_world->Frame();
  WritePicture(std::exchange(m_nextPicture, {}));
  CloseIfRequested();
}

/// Returns the minimum duration of a frame in seconds. With vertical sync, the screen determines the frame rate, so
/// frames must be ready slightly earlier. Otherwise one would miss its refresh every few seconds, and movements would
/// stutter.
double App::MinFrameDuration() const {
  const Screen& screen = m_device->GetScreen();
  const bool waitsForScreen = m_device->HasWindow() && screen.m_verticalSync > 0 &&
                              screen.m_refreshRate <= m_targetFrameRate * screen.m_verticalSync;
  return (waitsForScreen ? 0.9 : 1.0) / m_targetFrameRate;
}

void App::PassTimeUntil(double end) {
  constexpr double HurriedPause = 0.001;
  constexpr int MinHurried = 3;  // frames, even if drawing takes all the time
  Renderer& renderer = Renderer::Of(*m_world);
  const bool drewOnDemand = std::exchange(renderer.m_drawsOnDemand, true);
  for (int i = 0; m_isHurried && !IsQuitting() && (i < MinHurried || m_clock->Now() + HurriedPause < end); ++i) {
    m_clock->Sleep(HurriedPause);
    Frame();
  }
  renderer.m_drawsOnDemand = drewOnDemand;
  if (!IsQuitting()) m_clock->Sleep(end - m_clock->Now());
}

int App::Run(std::string_view firstScene) {
  std::shared_ptr<SceneOperation> loading = m_scenes->Load(firstScene);
  if (!loading) {
    GiveUp("there is no scene " + std::string(firstScene));
    return *m_exitCode;
  }
#ifndef RETAIL  // players rarely see an error, and the names would need tens of megabytes of memory
  // Loaded now on another thread, as otherwise the first error would delay its frame. Left out if there is no thread.
  const std::future<void> stackNames = std::async(LoadDebugSymbols);
#endif
  while (!IsQuitting()) {
    const double begin = m_clock->Now();
    Frame();
    if (loading && loading->IsDone()) {
      if (!m_world->FindScene(firstScene)) GiveUp("the scene " + loading->Name() + " is damaged");
      loading = nullptr;
    }
    if (m_options.m_step <= 0 && m_targetFrameRate > 0) PassTimeUntil(begin + MinFrameDuration());
  }
  WriteDump();
  WritePicture(m_options.m_picture);
  WriteSound();
  m_world->Quit();
  return *m_exitCode;
}

void App::WriteDump() {
  if (m_options.m_dump.empty()) return;
  if (!(std::ofstream(m_options.m_dump) << Dump(*m_world))) CantWrite(m_options.m_dump);
}

void App::WritePicture(const std::filesystem::path& path) {
  if (path.empty()) return;
  const std::optional<Picture> picture = Renderer::Of(*m_world).Capture();
  if (!picture) Log(LogKind::Warning, "Nothing is drawn without a window, unless --picture is given.");
  if (!picture || !(std::ofstream(path, std::ios::binary) << TextOf(WritePng(*picture)))) CantWrite(path);
}

void App::WriteSound() {
  if (m_options.m_sound.empty()) return;
  const Recording& mix = Sounds::Of(*m_world).Mix();
  if (mix.m_samples.empty() || !(std::ofstream(m_options.m_sound, std::ios::binary) << TextOf(mix.Write()))) {
    CantWrite(m_options.m_sound);
  }
}

/// Logs that a requested file can't be written, and sets an exit code for the script that started the program.
void App::CantWrite(const std::filesystem::path& file) {
  Log(LogKind::Warning, "can't write " + file.string());  // not an error, as the stack trace would hide the message
  if (m_exitCode.value_or(0) == 0) m_exitCode = 1;
}

}  // namespace Engine
