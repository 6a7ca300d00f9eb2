#pragma once
#include "client/ui/input/touch/PawnTouchControl.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/widgets/OnScreenInput.h"
#include "shared/input/LockTargetInput.h"

#include <bitset>

namespace Zanter {

/// Flashes the image beside it, by the trigger "Show" of the animator there.
class ButtonGlow : public UIBehaviour {
public:
  void Show(bool isPressed);
  static void Describe(Schema<ButtonGlow>& schema);

private:
  Colour m_PressedColor = Colour::Black, m_ReleasedColor = Colour::White;
};

/// Makes the OnScreenInput beside it look like a button: its picture shows whether it is pressed.
class TouchButtonLook : public Component, public IPress {
public:
  Ref<Image> m_image;
  Ref<Sprite> m_up, m_pressed, m_unavailable;  // none: the image keeps what it has

  void SetSprites(const Ref<Sprite>& up, const Ref<Sprite>& pressed);
  /// Only its look changes.
  void SetAvailable(bool isAvailable);
  void WhenPressed(const PointerEvent&) override { Show(true); }
  void WhenReleased(const PointerEvent&) override { Show(false); }
  static void Describe(Schema<TouchButtonLook>& schema);

private:
  void Show(bool isPressed);

  bool m_isAvailable = true;
};

/// A plain ability button.
class TouchControl : public UIBehaviour, public IPress {
public:
  bool m_UseGlow = false;

  /// The ability is ready again.
  void SetAvailable() { Glow(false); }
  void WhenPressed(const PointerEvent&) override { Glow(true); }
  static void Describe(Schema<TouchControl>& schema);

private:
  void Glow(bool isPressed);

  Ref<ButtonGlow> m_ButtonGlow;
};

/// Calls off an ability that is being aimed, and is there only then.
class CancelAbilitiesButton : public UIBehaviour {
public:
  void Enable() { m_TouchButton->SetActive(true); }
  /// Also releases it.
  void Disable();
  /// A finger that holds the ability's pad may call it off, too, by lifting over this button. Until the ability has
  /// ended, both count as held: a pad that is released first would fire. False where the finger isn't over the button.
  bool TakeFinger(const PointerEvent& lift, const Ref<OnScreenInput>& abilityPad);
  static void Describe(Schema<CancelAbilitiesButton>& schema);

private:
  Ref<Node> m_TouchButton;
  Ref<OnScreenInput> m_heldPad;
  PointerEvent m_lift;
};

/// The button of an ability that is aimed while it is held: its picture follows the finger within a base.
class AimableTouchControl : public PawnTouchControl, public IPress, public IDrag {
public:
  bool m_UseGlow = false;
  Ref<CancelAbilitiesButton> m_CancelButton;

  bool WasCancelled() const { return m_WasCancelled; }
  void SetAvailable();
  /// Releases the button, and puts the picture back.
  void Reset();
  /// The finger does nothing more until it lifts.
  void CancelInteraction();

  void WhenPressed(const PointerEvent& event) override;
  void WhenDragged(const PointerEvent& event) override;
  void WhenReleased(const PointerEvent& event) override;
  static void Describe(Schema<AimableTouchControl>& schema);

private:
  void OnStart() override { TakePawn("AimableTouchControl -"); }
  void ShowStick(bool isHeld);

  Ref<Rect> m_StickBaseRectTransform, m_StickTransform;  // both centred on this element
  Ref<Image> m_StickBaseVisual;
  Ref<OnScreenInput> m_InputTouchPad;
  Ref<ButtonGlow> m_ButtonGlow;
  float m_StickButtonSizeModifierOnPress = 0.5f;

  bool m_WasCancelled = false, m_isHeld = false;
};

/// Gives the attack button the character's icons; characters that have no such button lose it.
class BaseAttackButton : public PawnTouchControl {
  void OnStart() override;
};

/// The button beside it is there only while the skater's tags allow it.
class UITagConditionalButton : public PawnTouchControl {
public:
  static void Describe(Schema<UITagConditionalButton>& schema);

private:
  void OnStart() override { TakePawn("The TagConditionalButton"); }
  void OnUpdate(float deltatime) override;

  AbilityTags m_ActivationRequiredTags = AbilityTags::None, m_ActivationBlockedTags = AbilityTags::None;
  Ref<Node> m_ButtonToDisplay;
};

/// Tells the lock-on service of taps: on the lock button, or on somebody in the picture.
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
  Ref<Rect> m_LockTargetButtonZone;
  std::vector<Ref<Rect>> m_IgnorableZones;  // where a tap means nobody

  bool m_hasPassedCheck = false, m_AreWidgetVisible = true;
  std::bitset<Pointers::MaxCount> m_CanProcessInput;  // fingers that came down while there was somebody to lock on
  bool m_LockTargetButtonPressed = false, m_LockTargetAvailable = false;
};

}  // namespace Zanter
