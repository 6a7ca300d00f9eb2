#pragma once
#include "engine/canvas/drawing/Graphic.h"
#include "engine/canvas/events/Handlers.h"
#include "engine/event/Event.h"
#include "engine/object/IDebugText.h"

namespace Engine {

/// Base class of controls that the player operates with a finger, the mouse, a gamepad or keys. The colour of its
/// picture shows its state. A derived class that overrides a callback must also call the widget's own version.
///
/// The parts of a widget are children with the names of its fields, unless its content file sets them.
class Widget : public Component, public IPress, public IHover, public ISelect, public IDebugText {
public:
  bool m_locked = false;  // visible, but can't be used at present

  bool m_selectable = true;  // false: only usable with a finger or the mouse
  /// The graphic whose colours are multiplied with the colour of the current state. If null, the first graphic of the
  /// same node.
  Ref<Graphic> m_picture;
  Colour m_hovered{1.15f, 1.15f, 1.15f}, m_pressed{0.8f, 0.8f, 0.8f}, m_selected{1.6f, 1.6f, 1.6f};
  Colour m_normal, m_unusable{1, 1, 1, 0.4f};
  float m_fadeSeconds = 0.08f;

  /// Next widget for navigation in each direction. Null: the nearest one in that direction.
  Ref<Node> m_up, m_down, m_left, m_right;

  /// Returns whether the player can use the widget now. If not, it ignores all input.
  bool IsUsable() const;

  void WhenPressed(const PointerEvent&) override { m_isPressed = true; }
  void WhenReleased(const PointerEvent&) override { m_isPressed = false; }
  void WhenEntered(const PointerEvent&) override;
  void WhenLeft(const PointerEvent&) override;
  void WhenSelected() override { m_isSelected = true; }
  void WhenDeselected() override { m_isSelected = false; }
  bool CanBeSelected() const override { return !m_locked && m_selectable; }
  bool WhenNavigated(Vec2 direction) override;
  std::string DebugText() const override { return m_locked ? "locked" : ""; }

  static void Describe(Schema<Widget>&);

protected:
  void EachLateFrame() override;

private:
  Colour ShadeNow() const;

  bool m_isPressed = false, m_isHovered = false, m_isSelected = false;
  Colour m_shade;
};

/// Raises an event when it is clicked.
class Button : public Widget, public ISubmit {
public:
  Event<> m_clicked;

  /// Simulates a click by the player.
  void Click();

  void WhenClicked(const PointerEvent&) override { Click(); }
  void WhenSubmitted() override { Click(); }
  static void Describe(Schema<Button>&);
};

/// Can be switched on and off.
class Toggle : public Widget, public ISubmit {
public:
  Event<bool> m_changed;
  Ref<Node> m_mark;  // visible while it is on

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
