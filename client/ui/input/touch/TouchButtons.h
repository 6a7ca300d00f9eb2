#pragma once
#include "client/ui/input/touch/PawnTouchControl.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/widgets/OnScreenInput.h"
#include "shared/input/LockTargetInput.h"

#include <bitset>

namespace Zanter {

/// Makes the image on the same node flash, with the trigger "Show" of that node's animator.
class ButtonGlow : public UIBehaviour {
public:
  void Show(bool isPressed);
  static void Describe(Schema<ButtonGlow>& schema);

private:
  Colour m_PressedColor = Colour::Black, m_ReleasedColor = Colour::White;
};

/// Makes the OnScreenInput on the same node look like a button, with different pictures while it is pressed and
/// released.
class TouchButtonLook : public Component, public IPress {
public:
  Ref<Image> m_image;
  Ref<Sprite> m_up, m_pressed, m_unavailable;  // if null, the image isn't changed

  void SetSprites(const Ref<Sprite>& up, const Ref<Sprite>& pressed);
  /// Changes only the look: the button still takes input. While it is held, as for a block, it stays lit.
  void SetAvailable(bool isAvailable);
  void Show(bool isPressed);
  void WhenPressed(const PointerEvent&) override { Show(true); }
  void WhenReleased(const PointerEvent&) override { Show(false); }
  static void Describe(Schema<TouchButtonLook>& schema);

private:
  bool m_isAvailable = true, m_isPressed = false;
};

/// Button for an ability that needs no aiming.
class TouchControl : public UIBehaviour, public IPress {
public:
  bool m_UseGlow = false;

  /// Called when the ability can be used again.
  void SetAvailable() { Glow(false); }
  void WhenPressed(const PointerEvent&) override { Glow(true); }
  static void Describe(Schema<TouchControl>& schema);

private:
  void Glow(bool isPressed);

  Ref<ButtonGlow> m_ButtonGlow;
};

/// Button that cancels an ability while the player aims it. Visible only during that time.
class CancelAbilitiesButton : public UIBehaviour {
public:
  void Enable(const BaseAbilityData* ability);
  /// Hides the button, and releases it if it is pressed. Does nothing if the player aims another ability by now, which
  /// has replaced this one.
  void Disable(const BaseAbilityData* ability);
  /// Call this when the finger moves that aims the ability. The button lights up while the finger is over it.
  void HandleDrag(const PointerEvent& drag);
  /// Call this when the finger is lifted that aims the ability with `abilityPad`. If it is over this button, cancels
  /// the ability and returns true. The pad and this button then count as pressed until the ability has ended, because
  /// releasing the pad first would fire the ability.
  bool HandleRelease(const PointerEvent& release, const Ref<OnScreenInput>& abilityPad);
  static void Describe(Schema<CancelAbilitiesButton>& schema);

private:
  bool IsUnder(const PointerEvent& finger) const;

  Ref<Node> m_TouchButton;
  const BaseAbilityData* m_ability = nullptr;  // the one that it cancels
  Ref<OnScreenInput> m_heldPad;
  PointerEvent m_release;
};

/// Button for an ability that is aimed while the button is held. Its picture follows the finger within a circular base.
class AimableTouchControl : public PawnTouchControl, public IPress, public IDrag {
public:
  bool m_UseGlow = false;
  Ref<CancelAbilitiesButton> m_CancelButton;

  bool WasCancelled() const { return m_WasCancelled; }
  void SetAvailable();
  /// Releases the button and moves its picture back to the centre.
  void Reset();
  /// Ignores the current finger until it is lifted.
  void CancelInteraction();

  void WhenPressed(const PointerEvent& event) override;
  void WhenDragged(const PointerEvent& event) override;
  void WhenReleased(const PointerEvent& event) override;
  static void Describe(Schema<AimableTouchControl>& schema);

private:
  void OnStart() override { FindPawn("AimableTouchControl -"); }
  void ShowStick(bool isHeld);

  Ref<RectTransform> m_StickBaseRectTransform, m_StickTransform;  // centred on this element
  Ref<Image> m_StickBaseVisual;
  Ref<OnScreenInput> m_InputTouchPad;
  Ref<ButtonGlow> m_ButtonGlow;
  float m_StickButtonSizeModifierOnPress = 0.5f;

  bool m_WasCancelled = false, m_isHeld = false;
};

/// Shows the icons of the player's character on the attack button. Hides the button for characters that have no such
/// attack.
class BaseAttackButton : public PawnTouchControl {
  void OnStart() override;
};

/// Shows the button on the same node only while the skater's ability tags allow it.
class UITagConditionalButton : public PawnTouchControl {
public:
  static void Describe(Schema<UITagConditionalButton>& schema);

private:
  void OnStart() override { FindPawn("The TagConditionalButton"); }
  void OnUpdate(float deltatime) override;

  AbilityTags m_ActivationRequiredTags = AbilityTags::None, m_ActivationBlockedTags = AbilityTags::None;
  Ref<Node> m_ButtonToDisplay;
};

/// Reports taps to the lock-on service: taps on the lock button, and taps on players in the 3D view.
class TargetLockTouchControl : public PawnTouchControl, public TargetLockTouchEvents, public IPress {
public:
  void WhenPressed(const PointerEvent& event) override {
    m_CanProcessInput[size_t(event.m_pointer)] = IsValid() && m_LockTargetAvailable;
  }
  void WhenClicked(const PointerEvent& event) override;
  static void Describe(Schema<TargetLockTouchControl>& schema);

private:
  void OnStart() override;
  void OnLockTargetAvailable(bool isAvailable);
  void OnTargetLocked(uint32_t networkId, bool isTeammate);
  void OnWidgetVisibility(WidgetType widget, bool isVisible);
  bool IsValid() const { return m_hasPassedCheck && m_AreWidgetVisible; }
  void ShowButtons();

  Ref<Node> m_LockTargetSystemReadyButton, m_LockTargetLockedButton, m_LockTargetSystemOfflineButton;
  Ref<RectTransform> m_LockTargetButtonZone;
  std::vector<Ref<RectTransform>> m_IgnorableZones;  // areas in which a tap doesn't select a player

  bool m_hasPassedCheck = false, m_AreWidgetVisible = true;
  // Fingers that touched the screen while there was a player to lock on to.
  std::bitset<Pointers::MaxCount> m_CanProcessInput;
  bool m_LockTargetButtonPressed = false, m_LockTargetAvailable = false;
};

}  // namespace Zanter
