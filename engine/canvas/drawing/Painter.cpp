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
  bool CanBePainted() const {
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

float Twice(Vec2 a, Vec2 b, Vec2 c) { return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x); }

/// Draws the pixels whose centre is inside the triangle. A centre on the edge between two triangles belongs to just one
/// of them.
void PaintTriangle(const QuadVertex& a, const QuadVertex& b, const QuadVertex& c, const Texels& texels, Picture& to) {
  const float area = Twice(a.m_at, b.m_at, c.m_at);
  if (area == 0) return;
  if (area < 0) return PaintTriangle(a, c, b, texels, to);
  const auto ownsEdge = [](Vec2 from, Vec2 end) { return from.y > end.y || (from.y == end.y && from.x < end.x); };
  const auto isIn = [&](float side, Vec2 from, Vec2 end) { return side > 0 || (side == 0 && ownsEdge(from, end)); };
  const Vec2 low = Min(a.m_at, Min(b.m_at, c.m_at)), high = Max(a.m_at, Max(b.m_at, c.m_at));
  const int left = std::max(FloorToInt(low.x), 0), right = std::min(CeilToInt(high.x), to.m_width);
  const int bottom = std::max(FloorToInt(low.y), 0), top = std::min(CeilToInt(high.y), to.m_height);
  for (int y = bottom; y < top; ++y) {
    for (int x = left; x < right; ++x) {
      const Vec2 middle{float(x) + 0.5f, float(y) + 0.5f};
      const float towardsA = Twice(b.m_at, c.m_at, middle), towardsB = Twice(c.m_at, a.m_at, middle);
      const float towardsC = Twice(a.m_at, b.m_at, middle);
      if (!isIn(towardsA, b.m_at, c.m_at) || !isIn(towardsB, c.m_at, a.m_at) || !isIn(towardsC, a.m_at, b.m_at)) {
        continue;
      }
      const float p = towardsA / area, q = towardsB / area, r = towardsC / area;
      Texel colour = Sample(texels, a.m_onTexture * p + b.m_onTexture * q + c.m_onTexture * r);
      const auto tint = [&](uint8_t Colour32::*part) {
        return (float(a.m_tint.*part) * p + float(b.m_tint.*part) * q + float(c.m_tint.*part) * r) / 255;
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
  for (QuadVertex& corner : quad) {
    const std::optional<Vec2> pixel = canvas.ToScreen(corner.m_at);
    if (!pixel) return false;
    corner.m_at = *pixel;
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
      if (!texels.CanBePainted()) continue;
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
