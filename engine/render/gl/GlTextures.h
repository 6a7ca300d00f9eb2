#pragma once
#include "engine/render/Texture.h"
#include "engine/render/gl/GlObject.h"

#include <unordered_map>

namespace Engine {

/// The GPU's side of textures. Each gets there when it is first needed, and leaves when it is gone or wasn't used for a
/// while.
class GlTextures {
public:
  /// What can't be changed once it is there.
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
    GLenum m_format = 0;  // as the GPU keeps it
    Ref<const Texture> m_texture;
    uint32_t m_version = 0;
    uint64_t m_usedIn = 0;  // a frame
  };
  /// None gives a white one.
  const Entry& Get(const Texture* texture);
  /// The texture itself, or what it stands for. None when there is nothing to see or to draw on.
  const Texture* Meant(const Texture* texture) const;
  /// Whoever means the first gets the second, until the frame is over. For the buffers of the picture at hand.
  void Replace(const Texture& texture, const Texture* by) { m_replaced[texture.Id()] = by; }
  std::optional<Picture> Read(const Texture& texture, int level);
  void Tidy(uint64_t frame);

private:
  static GlObject Make(const Shape& shape);
  static void UploadBlocks(GLuint name, const Texture& texture, Bytes blocks);
  static void Upload(GLuint name, const Texture& texture);

  std::unordered_map<uint64_t, Entry> m_entries;
  std::unordered_map<uint64_t, const Texture*> m_replaced;
  const Texture m_white{Picture{1, 1, {255, 255, 255, 255}}};
  uint64_t m_frame = 0;
};

/// So many frames a texture or mesh stays on the GPU without being drawn.
inline constexpr uint64_t FramesUnused = 300;

}  // namespace Engine
