#pragma once
#include "engine/log/ProfileScope.h"

#include <string_view>

namespace Zanter {

/// The interface of an external profiler that this build doesn't include. It is never initialized and takes no samples.
/// Only its scopes work, because they are the engine's own.
class UProfile {
public:
  using Scope = Engine::ProfileScope;

  static void Init(int /*port*/, std::string_view /*profilingRunName*/, int /*bufferSize*/) {}
  static void EndFrame() {}
  static void ThreadName(std::string_view) {}
  static void BeginSample(std::string_view) {}
  static void EndSample() {}
  static void Event(std::string_view) {}
  static void Counter(std::string_view, double /*value*/) {}

  static void BeginAutoDump(int seconds) {
    if (seconds > 0) SetAutoDump(seconds);
  }
  static void EndAutoDump() { SetAutoDump(Off); }
  static void Update(float deltaTime) {
    if (!ms_Initialized || ms_AutoDumpLapse == Off) return;
    ms_AutoDumpCurrent += deltaTime;
    if (ms_AutoDumpCurrent > float(ms_AutoDumpLapse)) ms_AutoDumpCurrent = 0;
  }

private:
  static constexpr int Off = -1;

  static void SetAutoDump(int lapse) {
    if (!ms_Initialized) return;
    ms_AutoDumpLapse = lapse;
    ms_AutoDumpCurrent = 0;
  }

  static inline bool ms_Initialized = false;
  static inline int ms_AutoDumpLapse = Off;  // seconds
  static inline float ms_AutoDumpCurrent = 0;
};

}  // namespace Zanter
