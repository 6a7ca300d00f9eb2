#pragma once
#include "base/core/Singleton.h"
#include "engine/event/ThreadEvent.h"
#include "engine/world/Routine.h"

#include <filesystem>

namespace Zanter {

/// Writes data from the engine's profiler to "ProfileCapture_<date>.json" in the player's data folder, and a second
/// file that describes the machine and the build.
class ProfilingCaptureHelper : public Singleton<ProfilingCaptureHelper> {
public:
  std::filesystem::path GetCaptureLocation() const;

  /// Returns false and logs an error if a capture is running already or if the file can't be created.
  bool StartProfilingCapture();
  bool StartTimedProfilingCapture(float seconds);
  void StopProfilingCapture();

  /// Listeners append complete lines to the description of the machine and the build.
  ThreadEvent<std::string&> OnBuildingProfilingInfo;

private:
  void OnAwake() override {}
  void WhenDestroyed() override { StopProfilingCapture(); }
  Routine StopAfter(float seconds);
  std::string BuildProfilingInfo() const;

  RoutineHandle m_timedStop;
};

/// Chooses file names for memory snapshots and reports when they end. Snapshots aren't supported on this platform.
struct ZanterMemorySnapshot {
  /// Returns a path that doesn't exist yet. The file name includes the name of the last arena.
  static std::filesystem::path GetUniqueFileName(const std::filesystem::path& path, std::string_view name, int32_t id);
  static void TakeSnapshot();
  static void SnapshotFinished(const std::string& path, bool success);
};

}  // namespace Zanter
