#include "client/root/devtools/profiling/ProfilingCaptureHelper.h"

#include "base/debug/ZanterConsole.h"
#include "base/logging/Logs.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/game/vfx/options/GraphicsOptionsManager.h"
#include "engine/content/Files.h"
#include "engine/device/Device.h"
#include "engine/log/Profiler.h"
#include "engine/render/RenderSettings.h"
#include "engine/text/LocalTime.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

namespace Zanter {

std::filesystem::path ProfilingCaptureHelper::GetCaptureLocation() const {
  return std::filesystem::path(GetWorld().Get<Files>()->PathOf("ProfileCapture_")).parent_path();
}

bool ProfilingCaptureHelper::StartProfilingCapture() {
  if (Profiler::IsEnabled()) {
    Logs::LogError(Logs::Cat::SYSTEM, "Cannot start profiling capture. Profiling is already in progress");
    return false;
  }
  const std::string name =
      Format("ProfileCapture_{0:yyyy'_'MM'_'dd'_'HH'_'mm'_'ss}", ToLocalTime(GetWorld().GetClock().Date()));
  const Files::Result info = GetWorld().Get<Files>()->WriteAtomically(name + ".info.txt", BuildProfilingInfo());
  if (!info) Logs::LogError(Logs::Cat::SYSTEM, "Failed to write profiling info file - {0}", info.m_error);

  const std::string file = GetCaptureLocation() / (name + ".json");
  if (!Profiler::Start(file)) {
    Logs::LogError(Logs::Cat::SYSTEM, "Cannot start profiling capture. {0} cannot be written", file);
    return false;
  }
  Logs::LogInfo(Logs::Cat::SYSTEM, "Starting Profiling capture in file: {0}", file);
  return true;
}

bool ProfilingCaptureHelper::StartTimedProfilingCapture(float seconds) {
  if (!StartProfilingCapture()) return false;
  m_timedStop = Run(StopAfter(seconds));
  return true;
}

Routine ProfilingCaptureHelper::StopAfter(float seconds) {
  co_await RealSeconds(double(seconds));
  StopProfilingCapture();
}

void ProfilingCaptureHelper::StopProfilingCapture() {
  std::exchange(m_timedStop, {}).Stop();
  if (!Profiler::IsEnabled()) return;
  if (Profiler::Stop()) {
    Logs::LogInfo(Logs::Cat::SYSTEM, "Ended Profiling capture in file: {0}", Profiler::LogFile());
  } else {
    Logs::LogError(Logs::Cat::SYSTEM, "The profiling capture in file {0} is incomplete", Profiler::LogFile());
  }
}

std::string ProfilingCaptureHelper::BuildProfilingInfo() const {
  const Device& device = *GetWorld().Get<Device>();
  const DeviceInfo& info = device.Info();
  const Screen& screen = device.GetScreen();
  const ScreenSize display = screen.m_sizes.empty() || screen.m_fullScreen ? screen.m_size : screen.m_sizes.back();
  const Ref<GraphicsOptionsManager> graphics = GetWorld().Find<GraphicsOptionsManager>();

  std::string text;
  const auto line = [&](std::string_view format, const auto&... values) { text += Format(format, values...) + '\n'; };
  line("DeviceModel: {0}", info.m_model);
  line("DeviceName: {0}", info.m_name);
  line("DeviceUniqueIdentifier: {0}", info.m_id);
  line("CPU: {0} [{1} cores] [{2} Mhz]", info.m_processor, info.m_processorCount, info.m_processorMegahertz);
  line("RAM: {0} MB", info.m_memoryMegabytes);
  line("GraphicsAPI: {0}", info.m_graphicsVersion);
  line("GPU: {0}", info.m_graphicsName);
  line("VRAM: {0} MB", info.m_graphicsMegabytes);
  line("MaxTextureSize: {0} px", info.m_maxTextureSize);
  line("ShaderLevel: {0}", info.m_shaderLevel);
  line("OS: {0} [{1}]", info.m_system, info.m_type);
  line("Screen: {0}x{1}@{2}Hz [{3} dpi]", display.m_width, display.m_height, screen.m_refreshRate,
       screen.m_dotsPerInch);
  line("Window: {0}x{1}", screen.m_size.m_width, screen.m_size.m_height);
  line("QualityLevel: {0}", graphics ? NameOf(Quality(graphics->QualityLevel())) : "");
  line("VsyncCount: {0}", screen.m_verticalSync);
  OnBuildingProfilingInfo.Raise(text);
  return text;
}

// Memory snapshots

std::filesystem::path ZanterMemorySnapshot::GetUniqueFileName(const std::filesystem::path& path, std::string_view name,
                                                              int32_t id) {
  const bool hasData = Main::Instance && Main::Instance->IsInitialized();
  std::string arena = hasData ? Main::Instance->DataManager().m_lastServerArenaStartConfig.m_arenaSceneName : "";
  for (char& c : arena) {  // the name comes from the server and may contain any character
    if (!(c > 0 && std::isalnum(c)) && c != '-') c = '_';
  }
  const std::string stem = Format("{0}_{1}_{2}", name, arena.empty() ? "Undefined" : arena, id);
  std::filesystem::path file = path / (stem + ".snap");
  for (int n = 1; std::filesystem::exists(file); ++n) file = path / Format("{0}_{1}.snap", stem, n);
  return file;
}

void ZanterMemorySnapshot::TakeSnapshot() { Log(LogKind::Message, "Unable to take memory snapshot in Editor."); }

void ZanterMemorySnapshot::SnapshotFinished(const std::string& path, bool success) {
  using ZanterDevConsole::ZanterConsole;
  ZanterConsole::Log(success ? "Memory Snapshot completed" : "Memory Snapshot failed");
  if (success) ZanterConsole::Log(path);
}

}  // namespace Zanter
