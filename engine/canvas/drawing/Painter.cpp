#include "engine/canvas/drawing/Painter.h"

#include "engine/canvas/core/Canvases.h"
#include "engine/render/Texture.h"

#include <algorithm>
#include <map>

namespace Engine {
namespace {

using Texel = std::array<float, 4>;

/// The pixels of a texture. They may have to be read from a file, so each is fetched only once for each picture.
struct Texels {
  explicit Texels(const Texture& texture)
      : m_width(texture.Width()),
        m_height(texture.Height()),
        m_isColoured(texture.GetFormat() == Texture::Format::Rgba8),
        m_pixels(texture.Pixels()) {}

  Texel At(int x, int y) const {
    x = std::clamp(x, 0, m_width - 1);
    y = std::clamp(y, 0, m_height - 1);
    const size_t i = size_t(y) * size_t(m_width) + size_t(x);
    if (!m_isColoured) return {255, 255, 255, float(m_pixels[i])};
    const uint8_t* pixel = &m_pixels[i * 4];
    return {float(pixel[0]), float(pixel[1]), float(pixel[2]), float(pixel[3])};
  }
  /// Textures in other formats, such as compressed ones, can only be drawn by a graphics card.
  bool CanBeSampled() const {
    return !m_pixels.empty() && m_pixels.size() == size_t(m_width) * size_t(m_height) * (m_isColoured ? 4 : 1);
  }

  const int m_width, m_height;
  const bool m_isColoured;
  const Buffer m_pixels;
};

/// Returns the bilinear blend of the four nearest pixels, as graphics cards do.
Texel Sample(const Texels& texels, Vec2 at) {
  const float left = std::floor(at.x - 0.5f), top = std::floor(at.y - 0.5f);
  const float right = at.x - 0.5f - left, down = at.y - 0.5f - top;
  const int x = int(left), y = int(top);
  const Texel a = texels.At(x, y), b = texels.At(x + 1, y), c = texels.At(x, y + 1), d = texels.At(x + 1, y + 1);
  Texel mixed;
  for (size_t i = 0; i < 4; ++i) {
    mixed[i] = (a[i] * (1 - right) + b[i] * right) * (1 - down) + (c[i] * (1 - right) + d[i] * right) * down;
  }
  return mixed;
}

void Blend(uint8_t* pixel, const Texel& colour) {
  const float alpha = colour[3] / 255;
  for (size_t i = 0; i < 3; ++i) pixel[i] = uint8_t(float(pixel[i]) * (1 - alpha) + colour[i] * alpha + 0.5f);
  pixel[3] = uint8_t(float(pixel[3]) * (1 - alpha) + 255 * alpha + 0.5f);
}

float DoubleArea(Vec2 a, Vec2 b, Vec2 c) { return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x); }

/// Draws the pixels whose centre is inside the triangle. A centre on the edge between two triangles belongs to just one
/// of them.
void PaintTriangle(const QuadVertex& a, const QuadVertex& b, const QuadVertex& c, const Texels& texels, Picture& to) {
  const float area = DoubleArea(a.m_position, b.m_position, c.m_position);
  if (area == 0) return;
  if (area < 0) return PaintTriangle(a, c, b, texels, to);
  const auto ownsEdge = [](Vec2 from, Vec2 end) { return from.y > end.y || (from.y == end.y && from.x < end.x); };
  const auto isIn = [&](float side, Vec2 from, Vec2 end) { return side > 0 || (side == 0 && ownsEdge(from, end)); };
  const Vec2 low = Min(a.m_position, Min(b.m_position, c.m_position)),
             high = Max(a.m_position, Max(b.m_position, c.m_position));
  const int left = std::max(FloorToInt(low.x), 0), right = std::min(CeilToInt(high.x), to.m_width);
  const int bottom = std::max(FloorToInt(low.y), 0), top = std::min(CeilToInt(high.y), to.m_height);
  for (int y = bottom; y < top; ++y) {
    for (int x = left; x < right; ++x) {
      const Vec2 middle{float(x) + 0.5f, float(y) + 0.5f};
      const float areaA = DoubleArea(b.m_position, c.m_position, middle),
                  areaB = DoubleArea(c.m_position, a.m_position, middle);
      const float areaC = DoubleArea(a.m_position, b.m_position, middle);
      if (!isIn(areaA, b.m_position, c.m_position) || !isIn(areaB, c.m_position, a.m_position) ||
          !isIn(areaC, a.m_position, b.m_position)) {
        continue;
      }
      const float p = areaA / area, q = areaB / area, r = areaC / area;
      Texel colour = Sample(texels, a.m_uv * p + b.m_uv * q + c.m_uv * r);
      const auto tint = [&](uint8_t Colour32::*channel) {
        return (float(a.m_tint.*channel) * p + float(b.m_tint.*channel) * q + float(c.m_tint.*channel) * r) / 255;
      };
      colour[0] *= tint(&Colour32::r);
      colour[1] *= tint(&Colour32::g);
      colour[2] *= tint(&Colour32::b);
      colour[3] *= tint(&Colour32::a);
      Blend(&to.m_pixels[(size_t(to.m_height - 1 - y) * size_t(to.m_width) + size_t(x)) * 4], colour);
    }
  }
}

/// Returns false if no camera sees the canvas.
bool PutOnScreen(const Canvas& canvas, Quad& quad) {
  for (QuadVertex& vertex : quad) {
    const std::optional<Vec2> pixel = canvas.ToScreen(vertex.m_position);
    if (!pixel) return false;
    vertex.m_position = *pixel;
  }
  return true;
}

}  // namespace

void Paint(Canvases& canvases, Picture& picture) {
  std::map<uint64_t, Texels> fetched;
  for (const Layer* layer : canvases.Draw()) {
    for (const Layer::Batch& batch : layer->m_batches) {
      if (!batch.m_texture) continue;
      const Texels& texels = fetched.try_emplace(batch.m_texture.Id(), *batch.m_texture).first->second;
      if (!texels.CanBeSampled()) continue;
      for (uint32_t i = batch.m_begin; i < batch.m_end; ++i) {
        Quad quad = layer->m_quads[i];
        if (!PutOnScreen(*layer->m_root, quad)) continue;
        PaintTriangle(quad[0], quad[1], quad[2], texels, picture);
        PaintTriangle(quad[0], quad[2], quad[3], texels, picture);
      }
    }
  }
}

Picture PaintAll(Canvases& canvases) {
  const Vec2 size = canvases.ScreenSize();
  Picture picture{int(size.x), int(size.y), {}};
  constexpr uint8_t dark[] = {24, 28, 36, 255};
  picture.m_pixels.resize(size_t(picture.m_width) * size_t(picture.m_height) * 4);
  for (size_t i = 0; i < picture.m_pixels.size(); ++i) picture.m_pixels[i] = dark[i % 4];
  Paint(canvases, picture);
  return picture;
}

}  // namespace Engine
