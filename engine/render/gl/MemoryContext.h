#pragma once
#include <memory>

namespace Engine {

/// OpenGL without a window or a screen, drawn by the processor: the same pictures on every machine.
class MemoryContext {
public:
  /// Throws when the machine has no such driver.
  MemoryContext();
  ~MemoryContext();
  /// Another program part may have used a context of its own since.
  void Use();

private:
  struct Parts;
  std::unique_ptr<Parts> m_parts;
};

}  // namespace Engine
