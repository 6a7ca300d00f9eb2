#pragma once
#include "engine/canvas/core/Area.h"
#include "engine/content/Asset.h"
#include "engine/math/Vec4.h"

namespace Engine {

class Mesh;
class Texture;

/// A part of a texture: an icon, a frame. Its borders keep their size when it is stretched; such a texture has the
/// filter `Linear`, as smaller copies of it would mix the borders with what lies beside them.
class Sprite : public Asset {
public:
  Ref<Texture> m_texture;
  Vec2 m_corner, m_size;  // in pixels from the upper left; without a size it is the whole texture
  Vec4 m_borders;         // left, bottom, right, top; in pixels
  Ref<Mesh> m_mesh;       // its outline as triangles, for graphics that draw it so

  Area OnTexture() const;
  static void Describe(Schema<Sprite>&);
};

}  // namespace Engine
