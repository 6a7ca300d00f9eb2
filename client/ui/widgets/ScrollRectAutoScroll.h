#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/widgets/ScrollView.h"

namespace Zanter {

/// Scrolls the scroll view on the same node to each newly selected element while a gamepad is in use.
class ScrollRectAutoScroll : public UIBehaviour {
public:
  /// Scrolls to the position that corresponds to the selected item's index in the list.
  void ScrollToSelected();
  static void Describe(Schema<ScrollRectAutoScroll>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnStart() override { ScrollToSelected(); }
  void OnUpdate(float deltatime) override;

  Ref<RectTransform> m_contentPanel;
  Ref<RectTransform> m_lastSelectedOption;
  Ref<ScrollView> m_scrollRect;
};

}  // namespace Zanter
