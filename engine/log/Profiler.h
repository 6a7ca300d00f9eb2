#pragma once
#include <string>

namespace Engine {

/// Writes every ProfileScope, of all threads, into a file of trace-event JSON, which the usual trace viewers open. Its
/// times are the computer's own, whatever clock the game runs on. One thread starts and stops it.
class Profiler {
public:
  /// False when it runs already, or when the file can't be made.
  static bool Start(const std::string& file);
  /// Ends the file; scopes that are still open aren't in it. False when a part of it was lost.
  static bool Stop();
  static bool IsEnabled();
  /// Of the present capture, or the last one.
  static const std::string& LogFile();
};

}  // namespace Engine
