#include "client/root/devtools/console/ToolCommands.h"

#include "base/debug/DebugPanel.h"
#include "base/debug/DebugState.h"
#include "base/json/Json.h"
#include "client/game/startup/boot/Main.h"
#include "client/root/devtools/console/ConsoleWindow.h"
#include "client/root/devtools/profiling/OnScreenFPSCounter.h"
#include "client/root/devtools/profiling/ProfilingCaptureHelper.h"
#include "client/root/devtools/profiling/StatisticsOverlay.h"
#include "client/ui/diagnostics/LogConsoleUI.h"
#include "engine/log/Profiler.h"

namespace Zanter {

using ZanterDevConsole::ZanterConsole;

namespace {

template <class T> Ref<T> Tool() { return Main::Instance->GetNode().Find<T>(In::Children); }

void Help() {
  for (const ZanterConsole::Command& command : ZanterConsole::Commands()) {
    std::string usage(command.m_name);
    for (const std::string_view argument : command.m_arguments) usage += Format(" <{0}>", argument);
    ZanterConsole::Log(usage);
  }
}
void ClearConsole() { Tool<ConsoleWindow>()->Clear(); }
void PrintDebugState() {
  ZanterConsole::Log(Quillon::Json::SerializeJsonObject(DebugState::GetJson(Main::Instance->GetWorld())));
}

void ToggleConsole() { Main::Instance->LogConsole()->Toggle(); }
void ToggleFPSCounter() { Tool<OnScreenFPSCounter>()->Toggle(); }
void FPS() {
  using enum StatisticsOverlay::Mode;
  StatisticsOverlay::Mode& mode = Tool<StatisticsOverlay>()->m_frameRateMode;
  mode = mode == Off || mode == Background ? Basic : Off;
}
void SetFPSMode(StatisticsOverlay::Mode mode) { Tool<StatisticsOverlay>()->m_frameRateMode = mode; }

void TellCapture(bool hasStarted) {
  if (hasStarted) return ZanterConsole::Log("Capturing into " + Profiler::LogFile());
  ZanterConsole::LogError("No capture was started. The log contains the reason.");
}
void StartCapture() { TellCapture(ProfilingCaptureHelper::Instance->StartProfilingCapture()); }
void StartTimedCapture(float seconds) {
  TellCapture(ProfilingCaptureHelper::Instance->StartTimedProfilingCapture(seconds));
}
void StopCapture() { ProfilingCaptureHelper::Instance->StopProfilingCapture(); }

}  // namespace

void AddToolCommands() {
  ZanterConsole::Add("Help", Help);
  ZanterConsole::Add("Clear", ClearConsole);
  ZanterConsole::Add("DebugState", PrintDebugState);
  ZanterConsole::Add("ToggleConsole", ToggleConsole);
  ZanterConsole::Add("ToggleDebugPanel", DebugPanel::ToggleLogging);
  ZanterConsole::Add("FPS", FPS);
  ZanterConsole::Add("FPS_Mode", SetFPSMode);
  ZanterConsole::Add("FPS_Digits", ToggleFPSCounter);
  ZanterConsole::Add("Profile_Start", StartCapture);
  ZanterConsole::Add("Profile_Seconds", StartTimedCapture);
  ZanterConsole::Add("Profile_Stop", StopCapture);
}

}  // namespace Zanter
