#include "engine/canvas/text/Font.h"

#include "engine/type/Schema.h"

namespace Engine {

FontFace& Font::Face(bool isBold) {
  std::unique_ptr<FontFace>& face = isBold ? m_bold : m_regular;
  if (face) return *face;
  face = std::make_unique<FontFace>(isBold ? m_boldFile : m_file);
  face->Drop(m_drop);
  return *face;
}

FontFace& Font::FaceFor(char32_t character, bool isBold) {
  FontFace& own = Face(isBold);
  if (!m_fallback || own.Has(character)) return own;
  FontFace& other = m_fallback->Face(isBold);
  return other.Has(character) ? other : own;
}

Sprite* Font::FindSprite(std::string_view name) const {
  const auto found = m_sprites.find(std::string(name));
  return found == m_sprites.end() ? nullptr : found->second.Get();
}

void Font::Describe(Schema<Font>& s) {
  s.Fields<&Font::m_file, &Font::m_boldFile, &Font::m_drop, &Font::m_fallback, &Font::m_sprites>();
}

}  // namespace Engine
