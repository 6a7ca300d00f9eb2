#pragma once
#include <string>

namespace Engine {

/// Writes all ProfileScopes of all threads to a file in the Trace Event Format (JSON), which common trace viewers can
/// open. Times are real times, regardless of the game's clock. Start and Stop must be called by the same thread.
class Profiler {
public:
  /// Returns false if the profiler is already running or the file can't be created.
  static bool Start(const std::string& file);
  /// Completes the file. Scopes that are still open aren't included. Returns false if a part of the file couldn't be
  /// written.
  static bool Stop();
  static bool IsEnabled();
  /// Returns the file of the current recording, or of the last one.
  static const std::string& LogFile();
};

}  // namespace Engine
