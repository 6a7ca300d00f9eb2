#include "engine/canvas/drawing/Graphic.h"

#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Engine {

double Graphic::Now() const { return GetNode().GetWorld() ? GetWorld().GetTime().RealTotal() : 0; }

void Graphic::Fade(Colour shade, float seconds) {
  m_fadeFrom = Shade();
  m_fadeTo = shade;
  m_fadeBegan = Now();
  m_fadeSeconds = seconds;
}

Colour Graphic::Shade() const {
  if (!(m_fadeSeconds > 0)) return m_fadeTo;
  return Lerp(m_fadeFrom, m_fadeTo, float(Now() - m_fadeBegan) / m_fadeSeconds);
}

void Graphic::Describe(Schema<Graphic>& s) { s.Fields<&Graphic::m_tint, &Graphic::m_takesPointer>(); }

}  // namespace Engine
