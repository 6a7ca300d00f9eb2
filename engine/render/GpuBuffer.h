#pragma once
#include "engine/data/Bytes.h"
#include "engine/object/Object.h"

#include <algorithm>
#include <span>

namespace Engine {

/// Records on the GPU, which shaders read and write as the storage block that has the value's name:
/// `buffer Lights { LightData lights[]; };`. Renderer::Read gives back what they have written.
class GpuBuffer : public Object {
public:
  /// Begins with zeros.
  explicit GpuBuffer(size_t bytes) : m_bytes(bytes) {}
  template <class T> explicit GpuBuffer(std::span<const T> records) : GpuBuffer(records.size_bytes()) { Set(records); }

  /// From its start on, as far as they fit. What shaders have written is lost.
  template <class T> void Set(std::span<const T> records) {
    SetBytes({reinterpret_cast<const uint8_t*>(records.data()), records.size_bytes()});
  }
  Bytes Contents() const { return m_bytes; }
  /// Rises with each change from outside the GPU.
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
