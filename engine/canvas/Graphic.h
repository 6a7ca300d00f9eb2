#pragma once
#include "engine/math/Colour.h"
#include "engine/object/Component.h"

namespace Engine {

/// Something to see on an element: a picture, a text. Several on one element are drawn in component order.
class Graphic : public Component {
public:
  Colour m_tint;
  bool m_takesPointer = true;  // false: the pointer goes through to what is behind

  static void Describe(Schema<Graphic>&);
};

}  // namespace Engine
