#pragma once
#include "client/ui/customization/UiMenuSetupPlayerPreview.h"
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/events/Handlers.h"
#include "engine/world/Routine.h"

namespace Zanter {

/// Rotates, zooms and pans a stage with the mouse or the gamepad. Drags and the mouse wheel work on its own element.
/// Dragging with the right mouse button pans.
class UiCharacterInputControl : public UIBehaviour, public IDrag, public IScroll, public IHover {
public:
  enum class MouseButton { Left, Right };

  /// A speed that applies only to the frame in which it was set.
  struct InputValue {
    void PushValue(float value);
    /// Lets the value fade out if there was no input in this frame.
    void Update();
    float PopValue();

    float m_fallOffIntensity = 0.7f, m_maxSpeed = 200;
    float m_value = 0;
    bool HasReceivedInput = false;
    static void Describe(Schema<InputValue>& schema);
  };

  /// Nothing moves if `setup` is null.
  void Initialize(Ref<UiMenuSetupPlayerPreview> setup, bool rotation, bool zoom, bool pan);
  /// `delta` is the speed of the pointer in pixels per 1/60 s.
  void OnDrag(MouseButton button, Vec2 delta);
  /// `delta` is the speed of the wheel in notches per 1/60 s.
  void OnScroll(Vec2 delta);

  static void Describe(Schema<UiCharacterInputControl>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void OnUpdate(float deltatime) override;
  void WhenDragged(const PointerEvent& event) override;
  void WhenScrolled(const PointerEvent& event) override { OnScroll(SpeedOf(m_scrolled += event.m_movement)); }
  void WhenEntered(const PointerEvent&) override { m_isHovered = true; }
  void WhenLeft(const PointerEvent&) override { m_isHovered = false; }
  /// Handles drags with the right mouse button, because the canvas reports only those with the left one.
  void OnPointerChanged(const PointerEvent& event);
  /// Converts a movement within this frame to a speed, so that it has the same effect at any frame rate.
  Vec2 SpeedOf(Vec2 movement) const;
  void OnControllerAxis(int action);
  void RemoveControllerHandlers();

  float m_joystickRotationSensitivity = 1, m_joystickZoomSensitivity = 1;
  float m_joystickVerticalSensitivity = 1, m_joystickHorizontalSensitivity = 1;
  float m_mouseRotationSensitivity = 1, m_mouseZoomSensitivity = 1;
  float m_mouseVerticalSensitivity = 1, m_mouseHorizontalSensitivity = 1;
  InputValue m_rotationValue, m_zoomValue, m_horizontalPanValue, m_verticalPanValue;
  Ref<UiMenuSetupPlayerPreview> m_setup;
  bool m_isRotationActive = false, m_isZoomActive = false, m_isPanActive = false;
  bool m_isHovered = false;
  Vec2 m_dragged, m_scrolled;  // sums for this frame, because a mouse reports several movements per frame
};

}  // namespace Zanter
