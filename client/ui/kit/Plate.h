#pragma once
#include "engine/canvas/drawing/Image.h"

namespace Zanter {

using namespace Engine;

/// The shape that buttons, cards, bars and rings are made of, sharp at any size: a box that may lean forward or have
/// round corners, filled or as an outline. It stands wherever an Image is asked for, and follows its tint and fill.
class Plate : public Image {
public:
  float m_lean = 0;     // how far the top is ahead of the bottom, as a part of the height
  float m_corner = 0;   // radius; half the size or more gives a disc
  float m_outline = 0;  // width; 0: filled
  /// A gradient from the tint to this colour: to the right, or upwards.
  std::optional<Colour> m_endTint;
  bool m_vertical = false;
  /// Side by side, with gaps. The fill lights so many of them.
  int m_segments = 1;
  float m_gap = 6;
  /// What is shown runs to the fill, by so much in a second; 0: at once.
  float m_fillSpeed = 0;

  void Draw(const Rect& rect, QuadList& quads) override;
  static void Describe(Schema<Plate>& schema);

private:
  float ShownFill();

  float m_shownFill = 0;
  double m_shownAt = -1;
};

}  // namespace Zanter
