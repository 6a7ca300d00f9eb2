#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// One font file. Converts text to positioned glyphs (shaping) and renders glyphs. Lengths are fractions of the font
/// size, with y pointing up from the baseline.
class FontFace {
public:
  /// Takes the bytes of a font file. If they can't be read, an error is logged and the font has no glyphs.
  explicit FontFace(std::string file);
  ~FontFace();
  FontFace(const FontFace&) = delete;
  FontFace& operator=(const FontFace&) = delete;

  float Ascent() const { return m_ascent; }
  float Descent() const { return m_descent; }  // distance below the baseline, positive

  /// Lowers the baseline without changing the line height.
  void Drop(float by) {
    m_ascent += by;
    m_descent -= by;
  }
  bool Has(char32_t character) const;

  struct Glyph {
    uint32_t m_index;
    uint32_t m_character;  // index in the text of the first character that the glyph represents
    float m_advance, m_x, m_y;
  };
  /// Appends the glyphs of `text[begin]` to `text[end - 1]`, from left to right. These characters must have the same
  /// direction and script.
  void Shape(std::u32string_view text, size_t begin, size_t end, bool isRightToLeft, std::vector<Glyph>& to);

  /// A rendered glyph: for each pixel, how much of it the glyph covers, in rows from the top. m_left and m_top are the
  /// position of the upper left corner relative to the pen.
  struct Image {
    const uint8_t* m_coverage = nullptr;  // valid until the next call
    int m_width = 0, m_height = 0, m_pitch = 0;
    int m_left = 0, m_top = 0;
  };
  /// Renders a glyph at a font size in pixels. `shiftX` moves it right by a fraction of a pixel.
  Image Draw(uint32_t glyph, float pixels, float shiftX);

private:
  struct Libraries;
  std::unique_ptr<Libraries> m_libraries;
  float m_ascent = 0.8f, m_descent = 0.2f;
  float m_drawnSize = 0;
};

}  // namespace Engine
