#include "engine/canvas/text/Font.h"

#include "engine/content/Files.h"
#include "engine/type/Schema.h"

namespace Engine {

std::string Font::ReadFile(bool isBold) const {
  std::optional<std::string> file = isBold ? LoadBeside("-Bold.font") : std::nullopt;
  if (!file) file = LoadBeside(".font");
  if (file) return *file;
  const Files system("/usr/share/fonts/truetype/dejavu", Files::Access::ReadOnly);
  return system.Read(isBold ? "DejaVuSansCondensed-Bold.ttf" : "DejaVuSansCondensed.ttf").m_bytes;
}

FontFace& Font::Face(bool isBold) {
  std::unique_ptr<FontFace>& face = isBold ? m_bold : m_regular;
  if (face) return *face;
  face = std::make_unique<FontFace>(ReadFile(isBold));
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

void Font::Describe(Schema<Font>& s) { s.Fields<&Font::m_drop, &Font::m_fallback, &Font::m_sprites>(); }

}  // namespace Engine
