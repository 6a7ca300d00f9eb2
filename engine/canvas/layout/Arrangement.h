#pragma once
#include "engine/canvas/core/Rect.h"
#include "engine/math/Vec4.h"
#include "engine/object/Component.h"

#include <vector>

namespace Engine {

class RectTransform;

/// Something that has a preferred size, in units of the canvas.
class IPreferredSize {
public:
  virtual ~IPreferredSize() = default;
  virtual float PreferredWidth() = 0;
  virtual float PreferredHeight(float width) = 0;
};

enum class AlignX : uint8_t { Left, Centre, Right };
enum class AlignY : uint8_t { Top, Middle, Bottom };
/// Returns the fraction of the free space that goes to the left of the content, or below it.
constexpr float FractionBefore(AlignX align) { return float(align) / 2; }
constexpr float FractionBelow(AlignY align) { return float(align == AlignY::Top ? 2 : align == AlignY::Middle) / 2; }

/// Base class of layouts that place the child elements of their node. They ignore the anchors of the children. The
/// offset of a child moves it away from its position in the layout, for animations.
class Arrangement : public Component, public IPreferredSize {
public:
  Vec4 m_padding;  // left, bottom, right, top
  float m_spacing = 0;
  AlignX m_alignX = AlignX::Left;
  AlignY m_alignY = AlignY::Top;

  static void Describe(Schema<Arrangement>&);

protected:
  friend class LayoutPass;
  /// Calls RectTransform::SetLayoutRect for each child element. `inside` is the element's rectangle without the
  /// padding.
  virtual void Arrange(const Rect& inside) = 0;

  /// Returns the child elements to arrange, in the order of the nodes.
  const std::vector<RectTransform*>& Members();
  float PaddingX() const { return m_padding.x + m_padding.z; }
  float PaddingY() const { return m_padding.y + m_padding.w; }

private:
  std::vector<RectTransform*> m_members;
};

/// Places its children side by side, from left to right. Each gets its preferred width, and its share of the free width
/// (RectTransform::m_share).
class Row : public Arrangement {
public:
  bool m_stretch = false;  // makes all children as high as the row

  float PreferredWidth() override;
  float PreferredHeight(float width) override;
  static void Describe(Schema<Row>&);

private:
  void Arrange(const Rect& inside) override;
};

/// Places its children below each other, from top to bottom. Each gets its preferred height, and its share of the free
/// height.
class Column : public Arrangement {
public:
  bool m_stretch = true;  // makes all children as wide as the column

  float PreferredWidth() override;
  float PreferredHeight(float width) override;
  static void Describe(Schema<Column>&);

private:
  float WidthOf(RectTransform& member, float inside) const;
  void Arrange(const Rect& inside) override;
};

/// Places its children in cells of one size, line by line from the upper left.
class Grid : public Arrangement {
public:
  Vec2 m_cell{100, 100};
  int m_columns = 0;  // 0: as many as fit

  float PreferredWidth() override;
  float PreferredHeight(float width) override;
  static void Describe(Schema<Grid>&);

private:
  int ColumnsIn(float width) const;
  void Arrange(const Rect& inside) override;
};

}  // namespace Engine
