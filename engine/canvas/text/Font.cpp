#include "engine/canvas/text/Font.h"

#include "engine/type/Schema.h"

namespace Engine {

FontFace& Font::Face(bool isBold) {
  std::unique_ptr<FontFace>& face = isBold ? m_bold : m_regular;
  if (!face) face = std::make_unique<FontFace>(isBold ? m_boldFile : m_file);
  return *face;
}

Sprite* Font::FindSprite(std::string_view name) const {
  const auto found = m_sprites.find(std::string(name));
  return found == m_sprites.end() ? nullptr : found->second.Get();
}

void Font::Describe(Schema<Font>& s) { s.Fields<&Font::m_file, &Font::m_boldFile, &Font::m_sprites>(); }

}  // namespace Engine
