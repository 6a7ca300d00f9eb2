#pragma once
#include "engine/render/GpuBuffer.h"
#include "engine/render/gl/GlObject.h"

#include <unordered_map>

namespace Engine {

/// Storage buffers on the GPU. Each is created when it is first used, and deleted after its GpuBuffer was destroyed.
class GlBuffers {
public:
  GLuint Get(const GpuBuffer& buffer);
  Buffer Read(const GpuBuffer& buffer);
  void FreeUnused();

private:
  struct Entry {
    GlObject m_object;
    Ref<const GpuBuffer> m_buffer;
    uint32_t m_version = 0;
  };
  std::unordered_map<uint64_t, Entry> m_entries;
};

}  // namespace Engine
