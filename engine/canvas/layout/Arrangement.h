#pragma once
#include "engine/canvas/core/Area.h"
#include "engine/math/Vec4.h"
#include "engine/object/Component.h"

#include <vector>

namespace Engine {

class Rect;

/// Something that knows how much room it would like to have.
class IPreferredSize {
public:
  virtual ~IPreferredSize() = default;
  virtual float PreferredWidth() = 0;
  virtual float PreferredHeight(float width) = 0;
};

enum class AlignX : uint8_t { Left, Centre, Right };
enum class AlignY : uint8_t { Top, Middle, Bottom };
/// The part of the free space that goes before the thing, from the left and from below.
constexpr float PartBefore(AlignX align) { return float(align) / 2; }
constexpr float PartBelow(AlignY align) { return float(align == AlignY::Top ? 2 : align == AlignY::Middle) / 2; }

/// Arranges the elements in its own, which then needn't say where they stand. Each gets its preferred size; its
/// offset moves it away from its place, for animations.
class Arrangement : public Component, public IPreferredSize {
public:
  Vec4 m_padding;  // left, bottom, right, top
  float m_spacing = 0;
  AlignX m_alignX = AlignX::Left;
  AlignY m_alignY = AlignY::Top;

  static void Describe(Schema<Arrangement>&);

protected:
  friend class LayoutPass;
  /// Calls Rect::Give for each of its elements; `inside` is what the padding leaves.
  virtual void Arrange(const Area& inside) = 0;

  /// The elements that are to be arranged, from the first to the last.
  const std::vector<Rect*>& Members();
  float PaddingX() const { return m_padding.x + m_padding.z; }
  float PaddingY() const { return m_padding.y + m_padding.w; }

private:
  std::vector<Rect*> m_members;
};

/// Side by side, from the left.
class Row : public Arrangement {
public:
  bool m_stretch = false;  // makes all as high as the row

  float PreferredWidth() override;
  float PreferredHeight(float width) override;
  static void Describe(Schema<Row>&);

private:
  void Arrange(const Area& inside) override;
};

/// One below the other, from the top.
class Column : public Arrangement {
public:
  bool m_stretch = true;  // makes all as wide as the column

  float PreferredWidth() override;
  float PreferredHeight(float width) override;
  static void Describe(Schema<Column>&);

private:
  float WidthOf(Rect& member, float inside) const;
  void Arrange(const Area& inside) override;
};

/// Cells of one size in lines from the left, beginning at the top.
class Grid : public Arrangement {
public:
  Vec2 m_cell{100, 100};
  int m_columns = 0;  // 0: as many as fit

  float PreferredWidth() override;
  float PreferredHeight(float width) override;
  static void Describe(Schema<Grid>&);

private:
  int ColumnsIn(float width) const;
  void Arrange(const Area& inside) override;
};

}  // namespace Engine
