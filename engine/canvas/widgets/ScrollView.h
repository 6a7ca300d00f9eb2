#pragma once
#include "engine/canvas/core/Group.h"
#include "engine/canvas/core/Rect.h"
#include "engine/canvas/widgets/Widget.h"

#include <optional>

namespace Engine {

class RectTransform;

/// Shows which part of the content of a ScrollView is visible, and lets the player scroll it.
class ScrollBar : public Widget, public IDrag {
public:
  Event<float> m_changed;
  bool m_vertical = true;
  Ref<RectTransform> m_handle;  // its length shows the visible part

  /// 0 is the left or lower end, 1 the right or upper one.
  float Position() const { return m_position; }
  void SetPosition(float position);
  /// Sets the visible fraction of the content, from 0 to 1.
  void SetVisibleFraction(float fraction);

  void WhenPressed(const PointerEvent& event) override;
  void WhenDragged(const PointerEvent& event) override;
  bool CanBeSelected() const override { return false; }
  std::string DebugText() const override;
  static void Describe(Schema<ScrollBar>&);

protected:
  void WhenWoken() override { Show(); }

private:
  /// Returns the position of a pixel along the bar, from 0 to 1.
  float PositionAt(Vec2 pixel) const;
  void Show();

  float m_position = 1, m_visibleFraction = 1;
  float m_grip = 0;  // where the finger holds the handle, measured from its lower or left end, as a fraction of the bar
};

/// Shows a part of its content, and lets the player scroll to the rest. It moves the content through its offset. The
/// size of the content may change at any time.
class ScrollView : public Clip, public IDrag, public IScroll, public IDebugText {
public:
  Ref<RectTransform> m_content;
  bool m_horizontal = false, m_vertical = true;  // directions in which it scrolls
  Ref<ScrollBar> m_horizontalBar, m_verticalBar;
  float m_wheelStep = 60;  // in units for each notch of the mouse wheel
  Event<Vec2> m_changed;

  /// (0, 0) shows the lower left corner of the content, (1, 1) the upper right one.
  Vec2 Position() const;
  void SetPosition(Vec2 position);
  /// Scrolls as far as necessary to show the whole element, and a quarter of the view around it: a heading or a text
  /// that belongs to it, and where the player can go next. Called automatically when the player navigates to an
  /// element.
  void ScrollTo(const RectTransform& element);

  void WhenDragBegins(const PointerEvent&) override;
  void WhenDragged(const PointerEvent& event) override;
  void WhenDragEnds(const PointerEvent& event) override;
  void WhenScrolled(const PointerEvent& event) override;
  std::string DebugText() const override;
  static void Describe(Schema<ScrollView>&);

protected:
  void WhenEnabled() override;
  void WhenDisabled() override;
  void EachLateFrame() override;

private:
  Rect Viewport() const;
  Rect Content() const;
  void Move(Vec2 by);
  void WhenSelectionChanged(Ref<Node> selected);

  std::optional<int> m_finger;  // the pointer that drags the content; others are ignored
  Vec2 m_speed;                 // speed at which it keeps scrolling after the finger was lifted, in units per second
  Vec2 m_dragged;               // distance in this frame
  Vec2 m_lastPosition;
};

}  // namespace Engine
