#pragma once
#include <string>

namespace Engine {

/// The calls that led somewhere. Taking one costs some microseconds; names are only looked up for its text, which takes
/// a third of a second the first time.
class Stack {
public:
  /// Empty.
  Stack() = default;
  /// Begins with the caller of the function that says `Stack::Above(__builtin_return_address(0))`.
  static Stack Above(const void* returnAddress);
  /// Where the exception that is being handled was thrown, on whatever thread that was. After many other throws that is
  /// forgotten, and this tells where it was caught.
  static Stack OfCaught();

  bool IsEmpty() const { return m_count == 0; }
  /// Equal for equal calls, as long as the program runs.
  size_t Hash() const;
  /// One line for each function, innermost first: "Zanter::Door::Open(int) (at client/root/types/Door.cpp:42)".
  /// Templates of the standard library are left out.
  std::string ToString() const;

private:
  static constexpr int MostFrames = 40;
  const void* m_frames[MostFrames] = {};
  int m_count = 0;
};

/// Reads the program's debug information, as the first text of a stack does otherwise.
void LoadStackNames();

}  // namespace Engine
