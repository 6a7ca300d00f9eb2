#pragma once
#include "engine/math/Mat4.h"
#include "shared/customization/CustomizableItem.h"

namespace Engine {
class Mesh;
class Renderer;
}  // namespace Engine

namespace Zanter {

/// Creates the two textures of a piece of clothing on the GPU: the base texture in the player's colours, and the
/// projected decals in the texture coordinates of the mesh.
class CustomizationTextureBaker {
public:
  struct BakeSettings {
    Ref<CustomizableItem> m_item;
    Ref<Texture> m_albedo, m_decal;  // receive the results; both are resized to the size of the item's albedo texture
    Colour m_colorDark, m_colorMid, m_colorLight;
    CustomizableItem::ColorTone m_itemBackgroundTone = CustomizableItem::ColorTone::INVALID;
    Ref<Mesh> m_mesh;
    Mat4 m_meshLocalToWorld;  // transforms the mesh into the space of the decal projectors
  };

  /// Leaves the textures unchanged if the renderer doesn't draw.
  static void Generate(Renderer& renderer, const BakeSettings& settings);
};

}  // namespace Zanter
