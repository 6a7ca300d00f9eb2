#include "engine/canvas/Graphic.h"

#include "engine/type/Schema.h"

namespace Engine {

void Graphic::Describe(Schema<Graphic>& s) { s.Fields<&Graphic::m_tint, &Graphic::m_takesPointer>(); }

}  // namespace Engine
