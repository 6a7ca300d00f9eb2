#pragma once
#include <epoxy/gl.h>

#include <cstddef>
#include <utility>

namespace Engine {

/// Owns an OpenGL object and deletes it. All of them are counted, so that tests can detect leaks.
class GlObject {
public:
  enum class Kind : unsigned char { None, Texture, Buffer, VertexArray, Framebuffer, Program };

  GlObject() = default;
  GlObject(Kind kind, GLuint name);
  GlObject(GlObject&& other) noexcept
      : m_kind(std::exchange(other.m_kind, Kind::None)), m_name(std::exchange(other.m_name, 0)) {}
  GlObject& operator=(GlObject&& other) noexcept {
    std::swap(m_kind, other.m_kind);
    std::swap(m_name, other.m_name);
    return *this;
  }
  ~GlObject();

  static GlObject Texture(GLenum target);
  static GlObject Buffer();
  static GlObject VertexArray();
  static GlObject Framebuffer();

  operator GLuint() const { return m_name; }
  static size_t CountAll() { return s_count; }

private:
  static inline size_t s_count = 0;
  Kind m_kind = Kind::None;
  GLuint m_name = 0;
};

}  // namespace Engine
