#pragma once
#include "engine/canvas/drawing/Image.h"

namespace Zanter {

using namespace Engine;

/// Draws the shape of buttons, cards, bars and rings, without a texture and therefore sharp at any size. The shape is a
/// box that can be slanted or have round corners, and is filled or an outline. It can be used wherever an Image is
/// expected, and supports the tint and the fill of one. If it has a sprite, it draws that instead. Lengths are in
/// canvas units.
class Plate : public Image {
public:
  float m_skew = 0;     // horizontal offset of the upper edge, as a fraction of the height
  float m_corner = 0;   // corner radius; half the size or more makes a circle
  float m_outline = 0;  // width of the outline; 0 fills the shape
  /// If set, draws a gradient from the tint to this colour, either to the right or upwards.
  std::optional<Colour> m_endTint;
  bool m_vertical = false;
  /// Number of segments side by side, with gaps between them. The fill determines how many of them are lit.
  int m_segments = 1;
  float m_gap = 6;
  /// Greatest change of the displayed fill per second, where 1 is the whole bar. 0 means no limit.
  float m_fillSpeed = 0;

  void Draw(const RectTransform& transform, QuadList& quads) override;
  static void Describe(Schema<Plate>& schema);

private:
  float ShownFill();

  float m_shownFill = 0;
  double m_shownAt = -1;
};

}  // namespace Zanter
