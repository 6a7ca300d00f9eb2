#pragma once
#include "engine/math/Colour.h"
#include "engine/math/Vec2.h"
#include "engine/render/Texture.h"

#include <deque>
#include <map>
#include <memory>

namespace Engine {
class Renderer;
}

namespace Zanter {

using namespace Engine;

/// Packs square textures into one atlas texture on the GPU. The atlas is a quadtree: root cells of the same size are
/// split into quarters until they match the size of smaller textures. Allocate all textures, call BuildAtlas once, and
/// then query the position of each texture.
class AtlasBuilder {
public:
  enum class CellType : int32_t { Container, Albedo, SmoothnessMetalness, Normal, Emission };
  enum class Compression : int32_t { None, DXT5_FAST, DXT5_HQ, BC7_FAST, BC7_HQ };

  struct CellInfo {
    int m_Size = 0;  // texels
    CellInfo* m_Parent = nullptr;
    Vec2 m_localScale = Vec2::One, m_localOffset;  // relative to the parent cell, or to the atlas for a root cell
    CellType m_ContentType = CellType::Container;
    Ref<Texture> m_Texture;
    Colour m_Tint;
    std::vector<CellInfo*> m_ChildCells;

    Vec2 GetAtlasScale() const;
    Vec2 GetAtlasOffset() const;
    void Split(AtlasBuilder& builder);
  };

  /// Both sizes are in texels and must be powers of two.
  AtlasBuilder(int cellSize, int atlasMaxSize);
  AtlasBuilder(const AtlasBuilder&) = delete;

  /// Reserves a cell for the texture. A texture that already has a cell keeps it, with its type and tint. Returns null
  /// if the atlas is full or the texture's width isn't a power of two.
  CellInfo* AllocateTexture(CellType type, Texture& texture, Colour tint);
  /// Returns a free cell of this size, splitting a larger one if necessary. Returns null if there is no room.
  CellInfo* GetCell(int size);
  /// Returns null if no texture was allocated, or if the renderer doesn't draw.
  std::unique_ptr<Texture> BuildAtlas(Renderer& renderer, Compression compression);
  /// Can only be called after BuildAtlas. Throws if the texture has no cell.
  void GetTextureUVScaleOffset(const Texture& texture, Vec2& scale, Vec2& offset) const;

  /// Copies a temporary render target into a new texture with all mipmap levels. Returns null if the renderer doesn't
  /// draw.
  static std::unique_ptr<Texture> ConvertToTexture2DAndReleaseRT(Renderer& renderer, Texture& target,
                                                                 Compression compression);

private:
  CellInfo& AddFreeCell(const CellInfo& cell);
  /// Arranges the root cells that are in use, and returns the width and height of the atlas.
  std::pair<int, int> PlaceRoots();

  const int m_CellSize, m_AtlasMaxSize;
  std::deque<CellInfo> m_cells;
  std::vector<CellInfo*> m_UsedCells, m_RootCells;
  std::map<int, std::vector<CellInfo*>> m_FreeContainers;  // indexed by size; the last one is used first
  std::map<uint64_t, CellInfo*> m_CellFromTexture;
};

}  // namespace Zanter
