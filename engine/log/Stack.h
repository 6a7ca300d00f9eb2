#pragma once
#include <string>

namespace Engine {

/// The calls that led somewhere. Taking one costs some microseconds; names are only looked up for its text.
class Stack {
public:
  /// Begins with the caller of the function that says `Stack::Above(__builtin_return_address(0))`.
  static Stack Above(const void* returnAddress);
  /// Where the exception that is being handled was thrown, on whatever thread that was. After many other throws that is
  /// forgotten, and this tells where it was caught.
  static Stack OfCaught();

  /// One line for each function, innermost first: "Zanter::Door::Open(int) (at client/root/types/Door.cpp:42)".
  /// Templates of the standard library are left out.
  std::string ToString() const;

private:
  static constexpr int MostFrames = 40;
  const void* m_frames[MostFrames] = {};
  int m_count = 0;
};

/// Reads the program's debug information, which takes a tenth of a second or more. The first text of a stack does it,
/// too; a worker that does it at start spares the first error that delay.
void LoadStackNames();

}  // namespace Engine
