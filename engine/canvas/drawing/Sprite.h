#pragma once
#include "engine/canvas/core/Rect.h"
#include "engine/content/Asset.h"
#include "engine/math/Vec4.h"

namespace Engine {

class Mesh;
class Texture;

/// A part of a texture, such as an icon or a frame. Its borders keep their size when it is stretched (nine-slice). A
/// texture of sprites with borders needs the filter `Bilinear`: mipmaps would mix the borders with neighbouring pixels.
class Sprite : public Asset {
public:
  Ref<Texture> m_texture;
  Vec2 m_corner, m_size;  // in pixels from the upper left; size 0: the whole texture
  Vec4 m_borders;         // widths of left, bottom, right and top, in pixels
  Ref<Mesh> m_mesh;       // triangles of its outline, for graphics that draw it as a mesh

  Rect TextureRect() const;
  static void Describe(Schema<Sprite>&);
};

}  // namespace Engine
