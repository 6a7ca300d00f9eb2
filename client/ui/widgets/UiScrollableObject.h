#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/widgets/ScrollView.h"

namespace Zanter {

/// Passes mouse wheel events from its element to the scroll view that contains it.
class UiScrollableObject : public UIBehaviour, public IScroll {
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void WhenScrolled(const PointerEvent& event) override;

  Ref<ScrollView> m_scrollRect;
};

}  // namespace Zanter
