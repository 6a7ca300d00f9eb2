#include "client/game/customization/baking/AtlasBuilder.h"

#include "client/game/customization/baking/BC7Compressor.h"
#include "engine/render/Renderer.h"

#include <algorithm>
#include <bit>

namespace Zanter {
namespace {

constexpr int MinCellSize = 4;

Vec2 TimesEach(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
int NextPowerOfTwo(int value) { return int(std::bit_ceil(unsigned(value))); }

}  // namespace

Vec2 AtlasBuilder::CellInfo::GetAtlasScale() const {
  return m_Parent ? TimesEach(m_Parent->GetAtlasScale(), m_localScale) : m_localScale;
}

Vec2 AtlasBuilder::CellInfo::GetAtlasOffset() const {
  return m_Parent ? m_Parent->GetAtlasOffset() + TimesEach(m_localOffset, m_Parent->GetAtlasScale()) : m_localOffset;
}

void AtlasBuilder::CellInfo::Split(AtlasBuilder& builder) {
  std::erase(builder.m_FreeContainers[m_Size], this);
  for (const Vec2 offset : {Vec2{0, 0}, Vec2{0.5f, 0}, Vec2{0, 0.5f}, Vec2{0.5f, 0.5f}}) {
    m_ChildCells.push_back(&builder.AddFreeCell({m_Size / 2, this, {0.5f, 0.5f}, offset}));
  }
}

AtlasBuilder::AtlasBuilder(int cellSize, int atlasMaxSize) : m_CellSize(cellSize), m_AtlasMaxSize(atlasMaxSize) {
  const int across = atlasMaxSize / cellSize;
  for (int i = 0; i < across * across; ++i) m_RootCells.push_back(&AddFreeCell({cellSize}));
}

AtlasBuilder::CellInfo& AtlasBuilder::AddFreeCell(const CellInfo& cell) {
  return *m_FreeContainers[cell.m_Size].emplace_back(&m_cells.emplace_back(cell));
}

AtlasBuilder::CellInfo* AtlasBuilder::GetCell(int size) {
  if (size < MinCellSize || size > m_CellSize) return nullptr;
  std::vector<CellInfo*>& free = m_FreeContainers[size];
  if (free.empty()) {
    CellInfo* larger = GetCell(2 * size);
    if (!larger) return nullptr;
    larger->Split(*this);
  }
  CellInfo* cell = free.back();
  free.pop_back();
  return cell;
}

AtlasBuilder::CellInfo* AtlasBuilder::AllocateTexture(CellType type, Texture& texture, Colour tint) {
  if (const auto known = m_CellFromTexture.find(texture.Id()); known != m_CellFromTexture.end()) return known->second;
  CellInfo* cell = GetCell(std::min(m_CellSize, texture.Width()));
  if (!cell) return nullptr;
  cell->m_ContentType = type;
  cell->m_Texture = &texture;
  cell->m_Tint = tint;
  m_UsedCells.push_back(cell);
  return m_CellFromTexture[texture.Id()] = cell;
}

std::pair<int, int> AtlasBuilder::PlaceRoots() {
  std::vector<CellInfo*> used = m_RootCells;
  std::erase_if(used, [](const CellInfo* root) { return root->m_ChildCells.empty() && root->m_Texture.Id() == 0; });
  const int count = int(used.size()), width = NextPowerOfTwo(std::min(m_AtlasMaxSize, count * m_CellSize));
  const int perRow = width / m_CellSize, rows = (count + perRow - 1) / perRow;
  const int height = std::min(m_AtlasMaxSize, NextPowerOfTwo(rows * m_CellSize));
  const Vec2 scale{1 / float(perRow), 1 / float(height / m_CellSize)};
  for (int i = 0; CellInfo * root : used) {
    root->m_localScale = scale;
    root->m_localOffset = TimesEach(scale, {float(i % perRow), float(i / perRow)});
    ++i;
  }
  return {width, height};
}

std::unique_ptr<Texture> AtlasBuilder::BuildAtlas(Renderer& renderer, Compression compression) {
  if (m_UsedCells.empty()) return nullptr;
  const auto [width, height] = PlaceRoots();
  const Material blit("Hidden/AtlasBlit");
  CommandBuffer commands;
  const Ref<Texture> target = commands.Temporary(width, height);
  commands.SetTargets({target});
  commands.Clear(Colour::White);
  for (const CellInfo* cell : m_UsedCells) {
    const Vec2 scale = cell->GetAtlasScale();
    commands.SetGlobal("_Scale", Vec2{1 / scale.x, 1 / scale.y});
    commands.SetGlobal("_Offset", cell->GetAtlasOffset());
    commands.SetGlobal("_Color", cell->m_Tint);
    commands.Blit(cell->m_Texture, nullptr, blit, 0);
  }
  renderer.Run(commands);
  return ConvertToTexture2DAndReleaseRT(renderer, *target, compression);
}

void AtlasBuilder::GetTextureUVScaleOffset(const Texture& texture, Vec2& scale, Vec2& offset) const {
  const CellInfo& cell = *m_CellFromTexture.at(texture.Id());
  scale = cell.GetAtlasScale();
  offset = cell.GetAtlasOffset();
}

std::unique_ptr<Texture> AtlasBuilder::ConvertToTexture2DAndReleaseRT(Renderer& renderer, Texture& target,
                                                                      Compression compression) {
  std::optional<Picture> picture = renderer.Read(target);
  target.Resize(0, 0);
  if (!picture) return nullptr;
  const bool isDxt5 = compression == Compression::DXT5_FAST || compression == Compression::DXT5_HQ;
  auto texture = std::make_unique<Texture>(picture->m_width, picture->m_height,
                                           isDxt5 ? Texture::Format::Dxt5 : Texture::Format::Rgba8);
  texture->SetSampling(Texture::Wrap::Repeat, Texture::Filter::Trilinear);
  texture->SetPixels(std::move(picture->m_pixels));
  if (compression != Compression::BC7_FAST && compression != Compression::BC7_HQ) return texture;
  BC7Compressor compressor(renderer);
  compressor.Initialize(renderer.FindShader("SHD_CompressBC7"));
  return compressor.CompressBC7(*texture);
}

}  // namespace Zanter
