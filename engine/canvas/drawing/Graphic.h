#pragma once
#include "engine/math/Colour.h"
#include "engine/object/Component.h"

namespace Engine {

class RectTransform;
class QuadList;

/// A visible part of an element, such as a picture or a text. Several graphics on one element are drawn in the order of
/// the components.
class Graphic : public Component {
public:
  Colour m_tint;
  bool m_takesPointer = true;  // false: the pointer passes through to what is behind

  /// Blends to another shade within this time, in real seconds. The shade is multiplied with the tint; white leaves it
  /// as it is.
  void Fade(Colour shade, float seconds);
  Colour Shade() const;

  virtual void Draw(const RectTransform& transform, QuadList& quads) = 0;
  static void Describe(Schema<Graphic>&);

private:
  double Now() const;

  Colour m_fadeFrom, m_fadeTo;
  double m_fadeBegan = 0;
  float m_fadeSeconds = 0;
};

}  // namespace Engine
