#pragma once
#include "engine/data/Bytes.h"

namespace Engine {

/// A key or a password. It wipes itself, and is moved rather than copied, so that it stands in one place only.
class Secret {
public:
  Secret() = default;
  /// Zeros, to be written over.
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
