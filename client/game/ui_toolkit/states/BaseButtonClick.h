#pragma once
#include "engine/canvas/events/Handlers.h"
#include "engine/object/Component.h"

namespace Engine {
class Label;
struct InputEvent;
}  // namespace Engine

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// True if the event is a press of the back key of a phone, or of Escape on a keyboard.
bool IsBackKeyPress(const InputEvent& event);

/// A minimal button: makes any element clickable, without visual states.
class BaseButtonClick : public Component, public IPress {
public:
  static constexpr float m_dragDeltaThreshold = 32;  // pixels
  /// If true, the button reacts only if the pointer is released near the place where it was pressed. So swiping over a
  /// list doesn't press its buttons.
  bool m_ignoreDragClicks = false;

  void WhenPressed(const PointerEvent& event) override { m_dragStartPosition = event.m_position; }
  void WhenReleased(const PointerEvent& event) override;
  void WhenClicked(const PointerEvent& event) override;
  static void Describe(Schema<BaseButtonClick>&);

protected:
  virtual void OnButtonClick(Vec2 pixel) = 0;

private:
  Vec2 m_dragStartPosition;
};

/// Opens the link that the player clicks in a label, if it leads to a web page.
class UIOpenHyperlink : public BaseButtonClick {
public:
  Ref<Label> m_text;  // if null, the label on the same node is used
  static void Describe(Schema<UIOpenHyperlink>&);

protected:
  void OnButtonClick(Vec2 pixel) override;
};

}  // namespace Velk::Corvale::Orvix
