#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// One font file. It knows which glyphs stand for a piece of text and where they go, and what each of them looks like.
/// Lengths are parts of the font's size, with y up from the line on which letters stand.
class FontFace {
public:
  /// Takes the bytes of a font file. What can't be read is a font without glyphs, and an error in the log.
  explicit FontFace(std::string file);
  ~FontFace();
  FontFace(const FontFace&) = delete;
  FontFace& operator=(const FontFace&) = delete;

  float Ascent() const { return m_ascent; }
  float Descent() const { return m_descent; }  // below the line, positive

  /// Moves the line on which letters stand down, within lines of the same height.
  void Drop(float by) {
    m_ascent += by;
    m_descent -= by;
  }
  bool Has(char32_t character) const;

  struct Glyph {
    uint32_t m_index;
    uint32_t m_character;  // the first one that it stands for
    float m_advance, m_x, m_y;
  };
  /// Appends the glyphs of `text[begin]` to before `text[end]`, from left to right. All of these characters have one
  /// direction and one script.
  void Shape(std::u32string_view text, size_t begin, size_t end, bool isRightToLeft, std::vector<Glyph>& to);

  /// How much of each pixel a glyph covers, in rows from the top. Its corner is the upper left one, seen from the pen.
  struct Image {
    const uint8_t* m_coverage = nullptr;  // until the next call
    int m_width = 0, m_height = 0, m_pitch = 0;
    int m_left = 0, m_top = 0;
  };
  Image Draw(uint32_t glyph, float pixels, float shiftX);

private:
  struct Libraries;
  std::unique_ptr<Libraries> m_libraries;
  float m_ascent = 0.8f, m_descent = 0.2f;
  float m_drawnSize = 0;
};

}  // namespace Engine
