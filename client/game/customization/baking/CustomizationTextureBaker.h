#pragma once
#include "engine/math/Mat4.h"
#include "shared/customization/CustomizableItem.h"

namespace Engine {
class Mesh;
class Renderer;
}  // namespace Engine

namespace Zanter {

/// Bakes the two textures of a piece of clothing on the GPU: its base texture in the player's tones, and its projected
/// decals as they lie on the mesh's texture coordinates.
class CustomizationTextureBaker {
public:
  struct BakeSettings {
    Ref<CustomizableItem> m_item;
    Ref<Texture> m_albedo, m_decal;  // the results; both get the albedo's size
    Colour m_colorDark, m_colorMid, m_colorLight;
    CustomizableItem::ColorTone m_itemBackgroundTone = CustomizableItem::ColorTone::INVALID;
    Ref<Mesh> m_mesh;
    Mat4 m_meshLocalToWorld;  // into the space in which the projectors stand
  };

  /// Where nothing is drawn, the textures stay as they are.
  static void Generate(Renderer& renderer, const BakeSettings& settings);
};

}  // namespace Zanter
