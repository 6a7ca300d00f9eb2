#pragma once
#include <string>

namespace Engine {

/// A stack trace. Capturing one takes a few microseconds. Function names are looked up only by ToString, which takes a
/// third of a second the first time.
class StackTrace {
public:
  /// Creates an empty stack.
  StackTrace() = default;
  /// Captures the stack from the caller of the current function upwards. Call it as
  /// `StackTrace::CaptureFrom(__builtin_return_address(0))`.
  static StackTrace CaptureFrom(const void* returnAddress);
  /// Returns the stack at which the current exception was thrown, on any thread. Only the last throws are remembered.
  /// If there were too many since then, returns the stack at which it was caught.
  static StackTrace OfCurrentException();

  bool IsEmpty() const { return m_count == 0; }
  /// Returns the same value for equal stacks within one run of the program.
  size_t Hash() const;
  /// Returns one line for each function, innermost first: "Zanter::Door::Open(int) (at client/root/types/Door.cpp:42)".
  /// Functions of the standard library's templates are left out.
  std::string ToString() const;

private:
  static constexpr int MaxFrames = 40;
  const void* m_frames[MaxFrames] = {};
  int m_count = 0;
};

/// Loads the program's debug information in advance. Otherwise the first call of StackTrace::ToString does this.
void LoadDebugSymbols();

}  // namespace Engine
