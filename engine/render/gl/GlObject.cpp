#include "engine/render/gl/GlObject.h"

namespace Engine {

GlObject::GlObject(Kind kind, GLuint name) : m_kind(kind), m_name(name) { ++s_count; }

GlObject::~GlObject() {
  if (m_kind == Kind::None) return;
  --s_count;
  switch (m_kind) {
    case Kind::Texture: glDeleteTextures(1, &m_name); break;
    case Kind::Buffer: glDeleteBuffers(1, &m_name); break;
    case Kind::VertexArray: glDeleteVertexArrays(1, &m_name); break;
    case Kind::Framebuffer: glDeleteFramebuffers(1, &m_name); break;
    case Kind::Program: glDeleteProgram(m_name); break;
    case Kind::None: break;
  }
}

GlObject GlObject::Texture(GLenum target) {
  GLuint name = 0;
  glCreateTextures(target, 1, &name);
  return {Kind::Texture, name};
}
GlObject GlObject::Buffer() {
  GLuint name = 0;
  glCreateBuffers(1, &name);
  return {Kind::Buffer, name};
}
GlObject GlObject::VertexArray() {
  GLuint name = 0;
  glCreateVertexArrays(1, &name);
  return {Kind::VertexArray, name};
}
GlObject GlObject::Framebuffer() {
  GLuint name = 0;
  glCreateFramebuffers(1, &name);
  return {Kind::Framebuffer, name};
}

}  // namespace Engine
