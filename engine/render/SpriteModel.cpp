#include "engine/render/SpriteModel.h"

#include "engine/canvas/drawing/Sprite.h"
#include "engine/object/Node.h"
#include "engine/render/DrawQueue.h"
#include "engine/render/Texture.h"
#include "engine/type/Schema.h"

namespace Engine {
namespace {

constexpr Vec2 SpriteCorners[] = {{0, 0}, {1, 0}, {0, 1}, {1, 1}};

}  // namespace

void SpriteModel::SetSprite(Ref<Sprite> sprite) {
  m_sprite = sprite && sprite->m_texture ? sprite : nullptr;
  if (m_sprite) SetValue("colourMap", m_sprite->m_texture);
  InvalidateBounds();
}

Vec3 SpriteModel::PointAt(Vec2 corner) const {
  const Vec2 size = m_sprite->TextureRect().Size() / m_pixelsPerMetre;
  return GetNode().WorldPose().TransformPoint({(corner.x - 0.5f) * size.x, corner.y * size.y, 0});
}

Bounds SpriteModel::Measure() const {
  Bounds bounds = Bounds::Empty;
  for (const Vec2 corner : SpriteCorners) {
    if (m_sprite) bounds.Add(PointAt(corner));
  }
  return bounds;
}

void SpriteModel::Draw(DrawQueue& queue) const {
  if (!m_sprite || queue.IsForShadow()) return;
  const Rect source = m_sprite->TextureRect();  // in pixels from the upper left
  const Vec2 textureSize{float(m_sprite->m_texture->Width()), float(m_sprite->m_texture->Height())};
  DrawQueue::Vertex* next = queue.AddQuads(GetMaterial().Get(), 1, GetBounds().Centre(), Overrides()).data();
  for (const Vec2 corner : SpriteCorners) {
    const Vec2 uv{Lerp(source.m_min.x, source.m_max.x, corner.x) / textureSize.x,
                  1 - Lerp(source.m_max.y, source.m_min.y, corner.y) / textureSize.y};
    *next++ = {PointAt(corner), uv, DrawQueue::Vertex::Pack(Colour::White)};
  }
}

void SpriteModel::Describe(Schema<SpriteModel>& s) {
  s.Fields<&SpriteModel::m_pixelsPerMetre>();
  s.Optional<&SpriteModel::m_sprite>();
}

}  // namespace Engine
