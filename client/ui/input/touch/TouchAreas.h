#pragma once
#include "client/game/input/devices/ILeftTouchControl.h"
#include "client/ui/input/touch/PawnTouchControl.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/widgets/OnScreenInput.h"

namespace Zanter {

enum class ScreenType : int32_t;

class SwipePad;

/// Shows and hides groups of touch controls when the scripts of the game mode request it.
class TouchControlBehaviour : public UIHUDWidget {
public:
  void Initialize();
  void DisplayTouchControls(bool isVisible) { m_CanvasGroup->m_opacity = isVisible ? 1 : 0; }
  void OnUpdateUIScreenVisibility(ScreenType screen, bool isVisible, float fadeTime);
  void OnUpdateUIWidgetVisibility(WidgetType widget, bool isVisible);
  static void Describe(Schema<TouchControlBehaviour>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;

  Ref<Group> m_CanvasGroup;
  Ref<Node> m_AttackPad, m_AbilitiesContainer, m_DodgeAbility, m_LockAbility;
  std::vector<Ref<Node>> m_SwipePadElements, m_BlockAbilityObjects;
  Ref<OnScreenInput> m_Camera;
  bool m_isListening = false;
};

/// Adds sprinting and blocking to the movement stick on the same node. Moving the finger above a line starts a sprint;
/// lifting it over the sprint button keeps the sprint going. For some characters, touching the shield blocks. The stick
/// is hidden from players who use other devices, and the mouse turns the view there as elsewhere.
class LeftTouchControl : public PawnTouchControl,
                         public ILeftTouchControl,
                         public IPress,
                         public IDrag,
                         public IHitFilter {
public:
  bool IsShieldActivated() const override { return m_IsShieldActivated; }
  UISprintState CurrentUISprintState() const override { return m_CurrentUISprintState; }

  void WhenPressed(const PointerEvent& event) override;
  void WhenDragged(const PointerEvent& event) override;
  void WhenReleased(const PointerEvent& event) override;
  bool RejectsHit(Vec2) const override { return !GetInput().m_pointers.IsTouchInUse(); }
  static void Describe(Schema<LeftTouchControl>& schema);

private:
  void OnStart() override;
  void OnUpdate(float deltatime) override;
  void OnDestroying() override;
  void WhenDisabled() override;
  void OnModalPopupDisplayed(bool isDisplayed) { m_IsModalPopupDisplayed = isDisplayed; }
  bool IsStaminaEmpty() const;
  bool IsBlockedByTag() const;
  bool IsSprintInterrupted() const;
  void SetSprintState(UISprintState state);
  void ReleaseFinger(UISprintState state);
  /// Updates all pictures to match the current state.
  void Show();

  Ref<Node> m_ShieldLeftStick, m_ShieldAround;
  Ref<Image> m_ShieldBase, m_ShieldStick, m_StaticShield, m_DefaultBase, m_DefaultStick;
  Ref<RectTransform> m_ShieldRectTransform, m_SprintStartRectTransform, m_SprintButtonRectTransform;
  Ref<Node> m_SprintingHint, m_Sprinting, m_SprintButton, m_SprintButtonTouch, m_SprintLock;
  Ref<Node> m_clearance;  // keeps the indicators of distant zones away from the stick
  float m_StaticShieldFadeAlpha = 0.2f;
  float m_TapDuration = 0.3f;  // seconds for which the stick stays hidden after a press without a drag

  std::optional<int> m_finger;
  UISprintState m_CurrentUISprintState = UISprintState::Standby;
  bool m_IsShieldActivated = false, m_IsOverSprintButton = false, m_IsModalPopupDisplayed = false;
  bool m_isRegistered = false;
  float m_InitialStaticShieldAlpha = 1, m_TapTimer = 0;
};

/// Decides for each finger whether it controls the swipe pad or the camera pad on the same node. A dead zone surrounds
/// the swipe pad. For characters without a swipe pad, the whole area controls the camera.
class RightTouchControl : public PawnTouchControl, public IPress, public IDrag {
public:
  enum class TouchInputZone : int32_t { DeadZone, SwipePad, Camera, Count };

  Ref<Zanter::SwipePad> SwipePad() const { return m_SwipePad; }
  /// Returns the zone of the finger that touched or moved last. After a finger is lifted, it is Camera.
  TouchInputZone CurrentInputZone() const { return m_CurrentInputZone; }
  void ShowTouchZone(bool show);

  void WhenPressed(const PointerEvent& event) override;
  void WhenDragged(const PointerEvent& event) override;
  void WhenReleased(const PointerEvent& event) override;
  static void Describe(Schema<RightTouchControl>& schema);

private:
  struct Finger {
    int m_pointer;
    TouchInputZone m_zone;
  };

  void OnStart() override;
  void OnDestroying() override;
  void OnStaminaChanged(uint32_t networkId, float from, float to, float max);
  /// Returns the zone for a finger that has none yet.
  TouchInputZone FindZone(const PointerEvent& event);
  void SetZone(Finger& finger, TouchInputZone zone, const PointerEvent& event);
  bool IsInCircle(const RectTransform& zone, Vec2 pixel) const;

  Ref<OnScreenInput> m_cameraPad;  // is on the same node and receives each new finger before this component does
  Ref<Zanter::SwipePad> m_SwipePad;
  Ref<RectTransform> m_SwipePadRectTransform, m_DeadZonePadRectTransform;
  Ref<Image> m_SwipeGlowImage, m_DeadZoneImage, m_SwipePadZoneImage;
  Ref<Node> m_PreciseShootInput;

  std::vector<Finger> m_fingers;
  TouchInputZone m_CurrentInputZone = TouchInputZone::DeadZone;
  bool m_CanUseSwipePad = true, m_isRegistered = false;
};

}  // namespace Zanter
