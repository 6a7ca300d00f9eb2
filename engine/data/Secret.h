#pragma once
#include "engine/data/Bytes.h"

namespace Engine {

/// A key or password. Its memory is overwritten when it is destroyed. It can be moved but not copied, so that there is
/// only one copy in memory.
class Secret {
public:
  Secret() = default;
  /// Creates a secret filled with zeros, to be overwritten.
  explicit Secret(size_t size) : m_bytes(size) {}
  explicit Secret(Bytes bytes) : m_bytes(bytes.begin(), bytes.end()) {}
  Secret(Secret&&) noexcept = default;
  Secret& operator=(Secret&& other) noexcept;
  ~Secret() { Wipe(); }

  uint8_t* Data() { return m_bytes.data(); }
  size_t Size() const { return m_bytes.size(); }
  operator Bytes() const { return m_bytes; }
  void Wipe();

private:
  Buffer m_bytes;
};

}  // namespace Engine
