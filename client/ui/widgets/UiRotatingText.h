#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/world/Routine.h"

namespace Engine {
class Label;
}

namespace Zanter {

/// Scrolls a text in a loop if it is wider than its element. The text must be anchored to the left edge.
class UiRotatingText : public UIBehaviour {
public:
  static void Describe(Schema<UiRotatingText>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void Reset();

  Ref<Label> m_textComponent;
  float m_scrollSpeed = 5;          // in tens of units per second
  float m_loopGapWidth = 50;        // gap between two repetitions, in units
  Ref<Label> m_cloneTextComponent;  // copy of the text that follows it
  bool m_shouldScroll = false;
  float m_scrollPosition = 0;
  float m_textWidth = -1;
};

}  // namespace Zanter
