#pragma once
#include "engine/canvas/events/Handlers.h"
#include "engine/object/Component.h"

namespace Engine {
class Label;
struct InputEvent;
}  // namespace Engine

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// The device's back key, which on a keyboard is Escape, has gone down.
bool IsBackKeyPress(const InputEvent& event);

/// The least that can be clicked: any element, with no states to show.
class BaseButtonClick : public Component, public IPress {
public:
  static constexpr float m_dragDeltaThreshold = 32;  // pixels
  /// A click is a release near the press, so that a swipe over a list presses nothing in it.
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

/// Opens the `<link>` of its label that is clicked, if that is a web page.
class UIOpenHyperlink : public BaseButtonClick {
public:
  Ref<Label> m_text;  // none: the one beside it
  static void Describe(Schema<UIOpenHyperlink>&);

protected:
  void OnButtonClick(Vec2 pixel) override;
};

}  // namespace Velk::Corvale::Orvix
