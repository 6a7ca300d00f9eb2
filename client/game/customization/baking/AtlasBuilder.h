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

/// Packs square textures into one, on the GPU. The space is a quadtree: root cells of one size, each split into
/// quarters as often as smaller textures need. Allocate, build once, then ask where each texture has gone.
class AtlasBuilder {
public:
  enum class CellType : int32_t { Container, Albedo, SmoothnessMetalness, Normal, Emission };
  enum class Compression : int32_t { None, DXT5_FAST, DXT5_HQ, BC7_FAST, BC7_HQ };

  struct CellInfo {
    int m_Size = 0;  // texels
    CellInfo* m_Parent = nullptr;
    Vec2 m_localScale = Vec2::One, m_localOffset;  // within the parent, or the atlas
    CellType m_ContentType = CellType::Container;
    Ref<Texture> m_Texture;
    Colour m_Tint;
    std::vector<CellInfo*> m_ChildCells;

    Vec2 GetAtlasScale() const;
    Vec2 GetAtlasOffset() const;
    void Split(AtlasBuilder& builder);
  };

  /// In texels, both powers of two.
  AtlasBuilder(int cellSize, int atlasMaxSize);
  AtlasBuilder(const AtlasBuilder&) = delete;

  /// A texture keeps its first cell, type and tint. None when the atlas is full, or the width is no power of two.
  CellInfo* AllocateTexture(CellType type, Texture& texture, Colour tint);
  /// None when there is no free one of that size, and none can be split off.
  CellInfo* GetCell(int size);
  /// None when nothing was allocated, and where nothing is drawn.
  std::unique_ptr<Texture> BuildAtlas(Renderer& renderer, Compression compression);
  /// After BuildAtlas. Throws for a texture that has no cell.
  void GetTextureUVScaleOffset(const Texture& texture, Vec2& scale, Vec2& offset) const;

  /// What was drawn on a temporary target, as a texture of its own with all levels. None where nothing is drawn.
  static std::unique_ptr<Texture> ConvertToTexture2DAndReleaseRT(Renderer& renderer, Texture& target,
                                                                 Compression compression);

private:
  CellInfo& AddFreeCell(const CellInfo& cell);
  /// Packs the root cells that are in use, and returns the size of the atlas.
  std::pair<int, int> PlaceRoots();

  const int m_CellSize, m_AtlasMaxSize;
  std::deque<CellInfo> m_cells;
  std::vector<CellInfo*> m_UsedCells, m_RootCells;
  std::map<int, std::vector<CellInfo*>> m_FreeContainers;  // by size; the last is handed out first
  std::map<uint64_t, CellInfo*> m_CellFromTexture;
};

}  // namespace Zanter
