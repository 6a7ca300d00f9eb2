#pragma once
#include "engine/render/Texture.h"
#include "engine/render/gl/GlObject.h"

#include <unordered_map>

namespace Engine {

/// Textures on the GPU. Each is created when it is first used. It is deleted when its Texture is destroyed, or when it
/// wasn't used for a while and can be created again.
class GlTextures {
public:
  /// Properties that can't change after creation. If they differ, a new texture is created.
  struct Shape {
    int m_width = 0, m_height = 0, m_depth = 0;
    Texture::Format m_format{};
    Texture::Wrap m_wrap{};
    Texture::Filter m_filter{};
    bool operator==(const Shape&) const = default;
  };
  struct Entry {
    GlObject m_object;
    Shape m_shape;
    GLenum m_internalFormat = 0;  // in OpenGL
    Ref<const Texture> m_texture;
    uint32_t m_version = 0;
    uint64_t m_usedIn = 0;  // number of the last frame that used it
  };
  /// Returns a white texture if `texture` is null or empty.
  const Entry& Get(const Texture* texture);
  /// Returns the texture itself, or the one that replaces it. Null if it has no size.
  const Texture* Resolve(const Texture* texture) const;
  /// Uses `by` wherever `texture` is requested, until the end of the frame. This is how the renderer's PictureBuffers
  /// refer to the current picture's textures.
  void Replace(const Texture& texture, const Texture* by) { m_replaced[texture.Id()] = by; }
  std::optional<Picture> Read(const Texture& texture, int level);
  void FreeUnused(uint64_t frame);

private:
  static GlObject Make(const Shape& shape);
  static void UploadBlocks(GLuint name, const Texture& texture, Bytes blocks);
  static void Upload(GLuint name, const Texture& texture);

  std::unordered_map<uint64_t, Entry> m_entries;
  std::unordered_map<uint64_t, const Texture*> m_replaced;
  const Texture m_white{Picture{1, 1, {255, 255, 255, 255}}};
  uint64_t m_frame = 0;
};

/// Number of frames after which an unused texture or mesh is deleted from the GPU.
inline constexpr uint64_t FramesUnused = 300;

}  // namespace Engine
