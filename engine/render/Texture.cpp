#include "engine/render/Texture.h"

#include "engine/log/Log.h"
#include "engine/type/Schema.h"

namespace Engine {

Texture::Texture(int width, int height, Format format) : Texture(width, height, 1, format) {}
Texture::Texture(int width, int height, int depth, Format format)
    : m_width(width),
      m_height(height),
      m_depth(depth),
      m_format(format),
      m_wrap(Wrap::Clamp),
      m_filter(format == Format::R32F || format == Format::Depth ? Filter::Nearest : Filter::Bilinear) {}

Texture::Texture(Picture picture)
    : m_width(picture.m_width), m_height(picture.m_height), m_pixels(std::move(picture.m_pixels)) {}

void Texture::SetSampling(Wrap wrap, Filter filter) {
  m_wrap = wrap;
  m_filter = filter;
  ++m_version;
}

void Texture::Resize(int width, int height, int depth) {
  if (width == m_width && height == m_height && depth == m_depth) return;
  m_width = width;
  m_height = height;
  m_depth = depth;
  m_pixels.clear();
  ++m_version;
}

void Texture::SetPixels(Buffer pixels) {
  m_pixels = std::move(pixels);
  ++m_version;
}

void Texture::WhenLoaded() {
  if (m_width > 0 && m_height > 0) return;
  const std::optional<std::string> file = LoadFile();
  const std::optional<Picture> picture = file ? ReadPictureSize(BytesOf(*file)) : std::nullopt;
  if (!picture) return Log(LogKind::Warning, Path() + ": this texture has neither a size nor an image file next to it");
  // The pixels are read only when the texture is drawn for the first time, which may never happen.
  m_isFile = true;
  m_width = picture->m_width;
  m_height = picture->m_height;
}

std::optional<std::string> Texture::LoadFile() const {
  std::optional<std::string> file = LoadBeside(".png");
  return file ? std::move(file) : LoadBeside(".jpg");
}

Buffer Texture::Pixels() const {
  if (!m_isFile) return m_pixels;
  const std::optional<std::string> file = LoadFile();
  std::optional<Picture> picture = file ? ReadPicture(BytesOf(*file)) : std::nullopt;
  if (picture) return std::move(picture->m_pixels);
  Log(LogKind::Warning, Path() + ": the image file of this texture is damaged");
  return {};
}

void Texture::Describe(Schema<Texture>& s) {
  s.Fields<&Texture::m_width, &Texture::m_height, &Texture::m_format, &Texture::m_wrap, &Texture::m_filter>();
}

}  // namespace Engine
