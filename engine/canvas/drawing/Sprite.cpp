#include "engine/canvas/drawing/Sprite.h"

#include "engine/render/Texture.h"
#include "engine/type/Schema.h"

namespace Engine {

Rect Sprite::TextureRect() const {
  if (m_size.x > 0 && m_size.y > 0) return {m_corner, m_corner + m_size};
  return {{}, m_texture ? Vec2{float(m_texture->Width()), float(m_texture->Height())} : Vec2()};
}

void Sprite::Describe(Schema<Sprite>& s) {
  s.Fields<&Sprite::m_texture, &Sprite::m_corner, &Sprite::m_size, &Sprite::m_borders, &Sprite::m_mesh>();
}

}  // namespace Engine
