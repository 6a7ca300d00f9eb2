#pragma once
#include "engine/canvas/core/Area.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/widgets/Widget.h"

namespace Engine {

class Rect;

/// Shows which part of something long is in view, and moves it.
class ScrollBar : public Widget, public IDrag {
public:
  Event<float> m_changed;
  bool m_vertical = true;
  Ref<Rect> m_handle;  // as long as the part in view

  /// 0 is the left or the bottom, 1 the right or the top.
  float Position() const { return m_position; }
  void SetPosition(float position);
  /// Of the whole, from 0 to 1.
  void SetPartInView(float part);

  void WhenPressed(const PointerEvent& event) override;
  void WhenDragged(const PointerEvent& event) override;
  bool CanBeSelected() const override { return false; }
  std::string DebugText() const override;
  static void Describe(Schema<ScrollBar>&);

protected:
  void WhenWoken() override { Show(); }

private:
  /// Where on the bar a pixel is, from 0 to 1.
  float At(Vec2 pixel) const;
  void Show();

  float m_position = 1, m_partInView = 1;
  float m_grip = 0;  // of the finger, from the handle's lower end
};

/// A window on its content, which may be larger. The content is moved by its offset; whatever sizes it has is fine,
/// from one frame to the next.
class ScrollView : public Clip, public IDrag, public IScroll, public IDebugText {
public:
  Ref<Rect> m_content;
  bool m_horizontal = false, m_vertical = true;  // the ways it can go
  Ref<ScrollBar> m_horizontalBar, m_verticalBar;
  float m_wheelStep = 60;  // units for a click of the wheel
  Event<Vec2> m_changed;

  /// (0, 0) shows the content's lower left corner, (1, 1) the upper right one.
  Vec2 Position() const;
  void SetPosition(Vec2 position);
  /// Goes as far as it must for all of it to be seen. Happens by itself when the player steers to something.
  void Show(const Rect& element);

  void WhenDragBegins(const PointerEvent&) override;
  void WhenDragged(const PointerEvent& event) override;
  void WhenDragEnds(const PointerEvent&) override { m_isDragged = false; }
  void WhenScrolled(const PointerEvent& event) override;
  std::string DebugText() const override;
  static void Describe(Schema<ScrollView>&);

protected:
  void WhenEnabled() override;
  void WhenDisabled() override;
  void EachLateFrame() override;

private:
  Area Window() const;
  Area Content() const;
  void Move(Vec2 by);
  void WhenSelectionChanged(Ref<Node> selected);

  bool m_isDragged = false;
  Vec2 m_speed;    // it glides on when a finger lets go
  Vec2 m_dragged;  // in this frame
  Vec2 m_toldPosition;
};

}  // namespace Engine
