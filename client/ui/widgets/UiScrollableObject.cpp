#include "client/ui/widgets/UiScrollableObject.h"

#include "engine/object/Node.h"

namespace Zanter {

void UiScrollableObject::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  m_scrollRect = GetNode().Find<ScrollView>(In::Parents);
}

void UiScrollableObject::WhenScrolled(const PointerEvent& event) {
  if (m_scrollRect) m_scrollRect->WhenScrolled(event);
}

}  // namespace Zanter
