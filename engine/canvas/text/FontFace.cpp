#include "engine/canvas/text/FontFace.h"

#include "engine/log/Log.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb.h>

namespace Engine {
namespace {

template <auto Destroy> struct Deleter {
  template <class T> void operator()(T* object) const { Destroy(object); }
};
template <class T, auto Destroy> using Owned = std::unique_ptr<T, Deleter<Destroy>>;

}  // namespace

struct FontFace::Libraries {
  const std::string m_file;  // both libraries read from it, so it must outlive them
  Owned<FT_LibraryRec_, FT_Done_FreeType> m_freeType;
  Owned<FT_FaceRec_, FT_Done_Face> m_face;
  Owned<hb_font_t, hb_font_destroy> m_font;
  Owned<hb_buffer_t, hb_buffer_destroy> m_buffer{hb_buffer_create()};
};

FontFace::FontFace(std::string file) : m_libraries(new Libraries{.m_file = std::move(file)}) {
  Libraries& libraries = *m_libraries;
  const auto* bytes = reinterpret_cast<const FT_Byte*>(libraries.m_file.data());
  if (FT_Library library; !FT_Init_FreeType(&library)) libraries.m_freeType.reset(library);
  if (FT_Face face; libraries.m_freeType && !FT_New_Memory_Face(libraries.m_freeType.get(), bytes,
                                                                FT_Long(libraries.m_file.size()), 0, &face)) {
    libraries.m_face.reset(face);
  }
  if (!libraries.m_face || !FT_IS_SCALABLE(libraries.m_face)) {
    libraries.m_face.reset();
    Log(LogKind::Error, "a font file is missing or damaged, so its texts are invisible");
    return;
  }
  const float size = libraries.m_face->units_per_EM;
  m_ascent = float(libraries.m_face->ascender) / size;
  m_descent = float(-libraries.m_face->descender) / size;

  const Owned<hb_blob_t, hb_blob_destroy> blob(hb_blob_create(
      libraries.m_file.data(), unsigned(libraries.m_file.size()), HB_MEMORY_MODE_READONLY, nullptr, nullptr));
  const Owned<hb_face_t, hb_face_destroy> face(hb_face_create(blob.get(), 0));
  libraries.m_font.reset(hb_font_create(face.get()));
}

FontFace::~FontFace() = default;

bool FontFace::Has(char32_t character) const {
  return m_libraries->m_face && FT_Get_Char_Index(m_libraries->m_face.get(), character) != 0;
}

void FontFace::Shape(std::u32string_view text, size_t begin, size_t end, bool isRightToLeft, std::vector<Glyph>& to) {
  if (!m_libraries->m_font) return;
  hb_buffer_t* buffer = m_libraries->m_buffer.get();
  hb_buffer_clear_contents(buffer);
  hb_buffer_add_codepoints(buffer, reinterpret_cast<const hb_codepoint_t*>(text.data()), int(text.size()),
                           unsigned(begin), int(end - begin));
  hb_buffer_guess_segment_properties(buffer);
  hb_buffer_set_direction(buffer, isRightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
  hb_shape(m_libraries->m_font.get(), buffer, nullptr, 0);

  unsigned count = 0;
  const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
  const float unit = 1 / float(m_libraries->m_face->units_per_EM);
  for (unsigned i = 0; i < count; ++i) {
    to.push_back({glyphs[i].codepoint, glyphs[i].cluster, float(positions[i].x_advance) * unit,
                  float(positions[i].x_offset) * unit, float(positions[i].y_offset) * unit});
  }
}

FontFace::Image FontFace::Draw(uint32_t glyph, float pixels, float shiftX) {
  const FT_Face face = m_libraries->m_face.get();
  if (!face) return {};
  if (pixels != m_drawnSize && FT_Set_Char_Size(face, 0, FT_F26Dot6(pixels * 64), 72, 72)) return {};
  m_drawnSize = pixels;
  if (FT_Load_Glyph(face, glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP)) return {};
  FT_Outline_Translate(&face->glyph->outline, FT_Pos(shiftX * 64), 0);
  if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL)) return {};
  const FT_GlyphSlot drawn = face->glyph;
  return {drawn->bitmap.buffer, int(drawn->bitmap.width), int(drawn->bitmap.rows),
          drawn->bitmap.pitch,  drawn->bitmap_left,       drawn->bitmap_top};
}

}  // namespace Engine
