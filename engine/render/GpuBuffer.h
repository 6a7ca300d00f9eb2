#pragma once
#include "engine/data/Bytes.h"
#include "engine/object/Object.h"

#include <algorithm>
#include <span>

namespace Engine {

/// An array of records on the GPU. Shaders access it as the storage block that has the name of the shader value:
/// `buffer Lights { LightData lights[]; };`. Renderer::Read returns what shaders have written.
class GpuBuffer : public Object {
public:
  /// Fills the buffer with zeros.
  explicit GpuBuffer(size_t bytes) : m_bytes(bytes) {}
  template <class T> explicit GpuBuffer(std::span<const T> records) : GpuBuffer(records.size_bytes()) { Set(records); }

  /// Replaces the contents from the beginning on, as far as the records fit. Everything that shaders have written is
  /// lost.
  template <class T> void Set(std::span<const T> records) {
    SetBytes({reinterpret_cast<const uint8_t*>(records.data()), records.size_bytes()});
  }
  Bytes Contents() const { return m_bytes; }
  /// Increases with each change made by the CPU.
  uint32_t Version() const { return m_version; }

private:
  void SetBytes(Bytes bytes) {
    std::ranges::copy(bytes.first(std::min(bytes.size(), m_bytes.size())), m_bytes.begin());
    ++m_version;
  }

  Buffer m_bytes;
  uint32_t m_version = 0;
};

}  // namespace Engine
