#pragma once
#include <memory>

namespace Engine {

/// An OpenGL context without a window. It uses a software driver, so the pictures are the same on every machine.
class OffscreenContext {
public:
  /// Throws an exception if the machine has no such driver.
  OffscreenContext();
  ~OffscreenContext();
  /// Makes the context current, as other code may have used another one since.
  void Use();

private:
  struct Parts;
  std::unique_ptr<Parts> m_parts;
};

}  // namespace Engine
