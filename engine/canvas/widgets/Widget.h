#pragma once
#include "engine/canvas/drawing/Graphic.h"
#include "engine/canvas/events/Handlers.h"
#include "engine/event/Event.h"
#include "engine/object/IDebugText.h"

namespace Engine {

/// Something that the player uses: with a finger, the mouse, a pad or keys. Its picture tells how it stands. A class
/// that derives from a widget and overrides a callback calls the widget's own, too.
///
/// Parts of a widget are children with the names of the fields, unless its file says otherwise.
class Widget : public Component, public IPress, public IHover, public ISelect, public IDebugText {
public:
  bool m_locked = false;  // seen, but of no use at present

  bool m_selectable = true;  // false: only for fingers and the mouse
  /// Multiplied with the colours of the picture beside it, or of another one.
  Ref<Graphic> m_picture;
  Colour m_hovered{1.15f, 1.15f, 1.15f}, m_pressed{0.8f, 0.8f, 0.8f}, m_selected{1.6f, 1.6f, 1.6f};
  Colour m_normal, m_unusable{1, 1, 1, 0.4f};
  float m_fadeSeconds = 0.08f;

  /// Where steering leads from here. Without one, to what is nearest on that side.
  Ref<Node> m_up, m_down, m_left, m_right;

  /// Whether it can be used now. Nothing is done with one that can't.
  bool IsUsable() const;

  void WhenPressed(const PointerEvent&) override { m_isPressed = true; }
  void WhenReleased(const PointerEvent&) override { m_isPressed = false; }
  void WhenEntered(const PointerEvent&) override;
  void WhenLeft(const PointerEvent&) override;
  void WhenSelected() override { m_isSelected = true; }
  void WhenDeselected() override { m_isSelected = false; }
  bool CanBeSelected() const override { return !m_locked && m_selectable; }
  bool WhenSteered(Vec2 direction) override;
  std::string DebugText() const override { return m_locked ? "locked" : ""; }

  static void Describe(Schema<Widget>&);

protected:
  void EachLateFrame() override;
  bool IsSelected() const { return m_isSelected; }

private:
  Colour ShadeNow() const;

  bool m_isPressed = false, m_isHovered = false, m_isSelected = false;
  Colour m_shade;
};

/// Does something when it is clicked.
class Button : public Widget, public ISubmit {
public:
  Event<> m_clicked;

  /// As if the player had done it.
  void Click();

  void WhenClicked(const PointerEvent&) override { Click(); }
  void WhenSubmitted() override { Click(); }
  static void Describe(Schema<Button>&);
};

/// Is on or off.
class Toggle : public Widget, public ISubmit {
public:
  Event<bool> m_changed;
  Ref<Node> m_mark;  // is there while it is on

  bool IsOn() const { return m_isOn; }
  void SetOn(bool on);

  void WhenClicked(const PointerEvent&) override { Turn(); }
  void WhenSubmitted() override { Turn(); }
  std::string DebugText() const override;
  static void Describe(Schema<Toggle>&);

protected:
  void WhenWoken() override { ShowMark(); }

private:
  void Turn() {
    if (IsUsable()) SetOn(!m_isOn);
  }
  void ShowMark();
  bool m_isOn = false;
};

}  // namespace Engine
