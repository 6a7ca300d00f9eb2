#pragma once
#include "base/core/Singleton.h"
#include "engine/event/ThreadEvent.h"
#include "engine/world/Routine.h"

#include <filesystem>

namespace Zanter {

/// Captures the engine's profiler into "ProfileCapture_<date>.json" in the player's data folder, and writes beside it
/// which machine and build it comes from.
class ProfilingCaptureHelper : public Singleton<ProfilingCaptureHelper> {
public:
  std::filesystem::path GetCaptureLocation() const;

  /// False, with an error line, while a capture runs, or when its file can't be made.
  bool StartProfilingCapture();
  bool StartTimedProfilingCapture(float seconds);
  void StopProfilingCapture();

  /// Listeners append whole lines.
  ThreadEvent<std::string&> OnBuildingProfilingInfo;

private:
  void OnAwake() override {}
  void WhenDestroyed() override { StopProfilingCapture(); }
  Routine StopAfter(float seconds);
  std::string BuildProfilingInfo() const;

  Running m_timedStop;
};

/// Names memory snapshots and reports their end. This platform can't take any.
struct ZanterMemorySnapshot {
  /// One that is free, with the last arena's name in it.
  static std::filesystem::path GetUniqueFileName(const std::filesystem::path& path, std::string_view name, int32_t id);
  static void TakeSnapshot();
  static void SnapshotFinished(const std::string& path, bool success);
};

}  // namespace Zanter
