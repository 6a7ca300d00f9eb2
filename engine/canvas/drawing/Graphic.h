#pragma once
#include "engine/math/Colour.h"
#include "engine/object/Component.h"

namespace Engine {

class Rect;
class QuadList;

/// Something to see on an element: a picture, a text. Several on one element are drawn in component order.
class Graphic : public Component {
public:
  Colour m_tint;
  bool m_takesPointer = true;  // false: the pointer goes through to what is behind

  /// Blends the whole to another shade, whatever the game's time does. It comes on top of the tint; white is none.
  void Fade(Colour shade, float seconds);
  Colour Shade() const;

  virtual void Draw(const Rect& rect, QuadList& quads) = 0;
  static void Describe(Schema<Graphic>&);

private:
  double Now() const;

  Colour m_fadeFrom, m_fadeTo;
  double m_fadeBegan = 0;
  float m_fadeSeconds = 0;
};

}  // namespace Engine
