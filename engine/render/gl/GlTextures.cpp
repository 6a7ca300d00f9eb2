#include "engine/render/gl/GlTextures.h"

#include "engine/log/Log.h"

#include <algorithm>
#include <bit>

namespace Engine {
namespace {

/// How the GPU stores a format, and the layout of its pixels in main memory.
struct FormatInfo {
  GLenum m_internalFormat, m_format, m_type;
  int m_bytesPerPixel;
};
constexpr FormatInfo Formats[] = {
    {GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE, 4},                          // Rgba8
    {GL_R8, GL_RED, GL_UNSIGNED_BYTE, 1},                              // R8
    {GL_RGBA16, GL_RGBA, GL_UNSIGNED_SHORT, 8},                        // Rgba16
    {GL_RGBA16F, GL_RGBA, GL_HALF_FLOAT, 8},                           // Rgba16F
    {GL_R32F, GL_RED, GL_FLOAT, 4},                                    // R32F
    {GL_DEPTH_COMPONENT32F, GL_DEPTH_COMPONENT, GL_FLOAT, 4},          // Depth
    {GL_DEPTH_COMPONENT16, GL_DEPTH_COMPONENT, GL_FLOAT, 4},           // Shadow
    {GL_COMPRESSED_RGBA_S3TC_DXT5_EXT, GL_RGBA, GL_UNSIGNED_BYTE, 4},  // Dxt5
    {GL_COMPRESSED_RGBA_BPTC_UNORM, 0, 0, 1},                          // Bc7
};

/// Reverses the rows, as OpenGL expects them from bottom to top.
void Flip(Buffer& pixels, size_t row) {
  const size_t rows = pixels.size() / row;
  for (size_t y = 0; y < rows / 2; ++y) {
    uint8_t* upper = pixels.data() + y * row;
    std::swap_ranges(upper, upper + row, pixels.data() + (rows - 1 - y) * row);
  }
}

/// Returns whether to use anisotropic filtering, which keeps floors sharp at flat angles. It is too slow with a
/// software driver.
bool UsesAnisotropicFiltering() {
  const std::string_view renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  return !renderer.starts_with("llvmpipe") && epoxy_has_gl_extension("GL_EXT_texture_filter_anisotropic");
}

}  // namespace

const Texture* GlTextures::Resolve(const Texture* texture) const {
  const auto replaced = texture ? m_replaced.find(texture->Id()) : m_replaced.end();
  if (replaced != m_replaced.end()) texture = replaced->second;
  return texture && texture->Width() > 0 && texture->Height() > 0 ? texture : nullptr;
}

const GlTextures::Entry& GlTextures::Get(const Texture* texture) {
  texture = Resolve(texture);
  if (!texture) texture = &m_white;
  Entry& entry = m_entries[texture->Id()];
  entry.m_usedIn = m_frame;
  if (entry.m_object && entry.m_version == texture->Version()) return entry;
  const Shape shape{texture->Width(),     texture->Height(),  texture->Depth(),
                    texture->GetFormat(), texture->GetWrap(), texture->GetFilter()};
  if (!entry.m_object || entry.m_shape != shape) entry.m_object = Make(shape);
  entry.m_shape = shape;
  entry.m_internalFormat = Formats[size_t(shape.m_format)].m_internalFormat;
  entry.m_texture = texture;
  entry.m_version = texture->Version();
  Upload(entry.m_object, *texture);
  return entry;
}

GlObject GlTextures::Make(const Shape& shape) {
  const auto& [width, height, depth, format, wrap, filter] = shape;
  const bool isShadow = format == Texture::Format::Shadow, isFlat = depth == 1 && !isShadow;
  const bool hasMipmaps = filter == Texture::Filter::Trilinear && isFlat;
  const GLenum internalFormat = Formats[size_t(format)].m_internalFormat;

  GlObject made = GlObject::Texture(isShadow ? GL_TEXTURE_2D_ARRAY : isFlat ? GL_TEXTURE_2D : GL_TEXTURE_3D);
  const GLuint name = made;
  if (isFlat) {
    const int levels = hasMipmaps ? std::bit_width(unsigned(std::max(width, height))) : 1;
    glTextureStorage2D(name, levels, internalFormat, width, height);
  } else {
    glTextureStorage3D(name, 1, internalFormat, width, height, depth);
    // Compute shaders may read it before they write.
    if (!isShadow) glClearTexImage(name, 0, GL_RGBA, GL_FLOAT, nullptr);
  }

  const GLint edge = wrap == Texture::Wrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T, GL_TEXTURE_WRAP_R}) {
    glTextureParameteri(name, side, edge);
  }
  const GLint near = filter == Texture::Filter::Nearest ? GL_NEAREST : GL_LINEAR;
  glTextureParameteri(name, GL_TEXTURE_MAG_FILTER, near);
  glTextureParameteri(name, GL_TEXTURE_MIN_FILTER, hasMipmaps ? GL_LINEAR_MIPMAP_LINEAR : near);
  if (hasMipmaps && UsesAnisotropicFiltering()) glTextureParameterf(name, GL_TEXTURE_MAX_ANISOTROPY_EXT, 8);
  if (isShadow) {
    glTextureParameteri(name, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glTextureParameteri(name, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
  }
  return made;
}

void GlTextures::UploadBlocks(GLuint name, const Texture& texture, Bytes blocks) {
  for (int level = 0; !blocks.empty(); ++level) {
    const int width = std::max(texture.Width() >> level, 1), height = std::max(texture.Height() >> level, 1);
    const size_t size = size_t((width + 3) / 4) * size_t((height + 3) / 4) * 16;
    if (size > blocks.size())
      return Log(LogKind::Error, "The compressed blocks of a texture don't match its size.", &texture);
    glCompressedTextureSubImage2D(name, level, 0, 0, width, height, GL_COMPRESSED_RGBA_BPTC_UNORM, GLsizei(size),
                                  blocks.data());
    if (width == 1 && height == 1) return;
    blocks = blocks.subspan(size);
  }
}

void GlTextures::Upload(GLuint name, const Texture& texture) {
  const FormatInfo& format = Formats[size_t(texture.GetFormat())];
  const int width = texture.Width(), height = texture.Height(), depth = texture.Depth();
  Buffer pixels = texture.Pixels();
  const size_t row = size_t(width) * size_t(format.m_bytesPerPixel);
  if (pixels.empty()) return;
  if (texture.GetFormat() == Texture::Format::Bc7) return UploadBlocks(name, texture, pixels);
  if (pixels.size() != row * size_t(height) * size_t(depth)) {
    return Log(LogKind::Error, "The pixels of a texture don't match its size.", &texture);
  }
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  if (depth > 1) {
    glTextureSubImage3D(name, 0, 0, 0, 0, width, height, depth, format.m_format, format.m_type, pixels.data());
  } else {
    Flip(pixels, row);
    glTextureSubImage2D(name, 0, 0, 0, width, height, format.m_format, format.m_type, pixels.data());
    if (texture.GetFilter() == Texture::Filter::Trilinear) glGenerateTextureMipmap(name);
  }
}

std::optional<Picture> GlTextures::Read(const Texture& texture, int level) {
  const Texture::Format format = texture.GetFormat();
  if (texture.Depth() != 1 || format == Texture::Format::Depth || format == Texture::Format::Shadow) return {};
  const Entry& entry = Get(&texture);
  const int width = std::max(texture.Width() >> level, 1), height = std::max(texture.Height() >> level, 1);
  const size_t row = size_t(width) * 4;
  Buffer pixels(row * size_t(height));
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glGetTextureImage(entry.m_object, level, GL_RGBA, GL_UNSIGNED_BYTE, GLsizei(pixels.size()), pixels.data());
  Flip(pixels, row);
  return Picture{width, height, std::move(pixels)};
}

void GlTextures::FreeUnused(uint64_t frame) {
  m_frame = frame;
  std::erase_if(m_entries, [&](auto& entry) {
    const Entry& e = entry.second;
    return !e.m_texture || (e.m_usedIn + FramesUnused < frame && e.m_texture->HasPixels());
  });
  for (auto& [texture, by] : m_replaced) by = nullptr;
}

}  // namespace Engine
