#include "engine/render/gl/GlBuffers.h"

namespace Engine {

GLuint GlBuffers::Get(const GpuBuffer& buffer) {
  Entry& entry = m_entries[buffer.Id()];
  if (entry.m_object && entry.m_version == buffer.Version()) return entry.m_object;
  if (!entry.m_object) entry = {GlObject::Buffer(), &buffer};
  entry.m_version = buffer.Version();
  glNamedBufferData(entry.m_object, GLsizeiptr(buffer.Contents().size()), buffer.Contents().data(), GL_DYNAMIC_DRAW);
  return entry.m_object;
}

Buffer GlBuffers::Read(const GpuBuffer& buffer) {
  Buffer bytes(buffer.Contents().size());
  glGetNamedBufferSubData(Get(buffer), 0, GLsizeiptr(bytes.size()), bytes.data());
  return bytes;
}

void GlBuffers::FreeUnused() {
  std::erase_if(m_entries, [](const auto& entry) { return !entry.second.m_buffer; });
}

}  // namespace Engine
