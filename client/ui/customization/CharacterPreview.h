#pragma once
#include "client/ui/flow/locker/Menu.h"
#include "client/ui/widgets/ItemLists.h"
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/events/Handlers.h"
#include "engine/world/Routine.h"
#include "shared/customization/PlayerCustom.h"

// The stage on which clothes are tried on, and what moves it. Everywhere here, no item means that none is selected.
namespace Zanter {

struct ShopItem;

class UiMenuSetupPlayerPreview : public UiSetupBase {
public:
  /// None when the menu scene's setup is of another kind, or when there is no such scene.
  static Ref<UiMenuSetupPlayerPreview> Find(Menu::MenuSetup setup);

  void MovePlayerToPosition() { MovePlayerTo(*m_playerPosition); }
  /// The camera glides to that slot's focus point, if it has one.
  void FocusCamera(Presets slot);
  void RotateCharacter(float degrees);
  // Each moves the camera along one of its parent's axes, in metres, and keeps it within that axis's limits.
  void ZoomToCharacter(float amount) { MoveCamera(&Vec3::z, amount, m_zoomLimits); }
  void PanCharacterVertical(float amount) { MoveCamera(&Vec3::y, amount, m_verticalLimits); }
  void PanCharacterHorizontal(float amount) { MoveCamera(&Vec3::x, amount, m_horizontalLimits); }

  static void Describe(Schema<UiMenuSetupPlayerPreview>& schema);

private:
  struct FocusPointsCamera {
    Presets m_focusPoint = Presets::Head;
    Ref<Node> m_cameraPosition;
    static void Describe(Schema<FocusPointsCamera>& schema);
  };

  void OnSetupAwaked(ZanterBehaviourRegister& rbr) override;
  void OnDestroyingSetup() override {}
  void OnSetupActivated() override;
  void OnSetupDeactivated() override {}
  Routine GlideCamera(Vec3 target, float seconds);
  void MoveCamera(float Vec3::*axis, float amount, Vec2 limits);

  Ref<Node> m_playerPosition;
  Ref<Node> m_cameraRoot;  // if there is one, it turns in place of the skater
  Vec2 m_zoomLimits{1, 10}, m_verticalLimits{-10, 10}, m_horizontalLimits{-5, 5};
  std::vector<FocusPointsCamera> m_FocusPointsCamera;
  std::map<Presets, Ref<Node>> m_focusPointsCameraDictionary;
  Running m_cameraMove;
};

/// Turns, zooms and pans a stage: by drags and the wheel on its own element, and by the pad. A drag with the right
/// mouse button pans.
class UiCharacterInputControl : public UIBehaviour, public IDrag, public IScroll, public IHover {
public:
  enum class MouseButton { Left, Right };

  /// A speed, which counts for the frame in which it was pushed.
  struct InputValue {
    void PushValue(float value);
    /// Lets a value fade that has received no input.
    void Update();
    float PopValue();

    float m_fallOffIntensity = 0.7f, m_maxSpeed = 200;
    float m_value = 0;
    bool HasReceivedInput = false;
    static void Describe(Schema<InputValue>& schema);
  };

  /// Without a setup nothing moves.
  void Initialize(Ref<UiMenuSetupPlayerPreview> setup, bool rotation, bool zoom, bool pan);
  /// `delta` is all the way of this frame, in pixels.
  void OnDrag(MouseButton button, Vec2 delta);
  void OnScroll(Vec2 delta);

  static void Describe(Schema<UiCharacterInputControl>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void OnUpdate(float deltatime) override;
  void WhenDragged(const PointerEvent& event) override;
  void WhenScrolled(const PointerEvent& event) override { OnScroll(event.m_movement); }
  void WhenEntered(const PointerEvent&) override { m_isHovered = true; }
  void WhenLeft(const PointerEvent&) override { m_isHovered = false; }
  /// The canvas knows only the left button's drags.
  void OnPointerChanged(const PointerEvent& event);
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
  Vec2 m_dragged;  // in this frame: a mouse reports many times in one
};

/// Puts the selected item on the menu's skater.
class CharacterPreview : public UIBehaviour, public ILayerSelectionListener<const ShopItem*> {
public:
  void OnSelected(const ShopItem* item) override { item ? PreviewItem(*item) : DeactivatePreview(); }
  void PreviewItem(const ShopItem& item);
  void DeactivatePreview();
  static void Describe(Schema<CharacterPreview>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void WhenEnabled() override;

  Ref<UiCharacterInputControl> m_uiCharacterInputControl;
  Ref<UiMenuSetupPlayerPreview> m_setupPlayerPreview;
};

/// Frames the slot of the selected item.
class CharacterPreviewFocusCamera : public UIBehaviour, public ILayerSelectionListener<const ShopItem*> {
public:
  void OnSelected(const ShopItem* item) override;
  void UpdateFocus();

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void WhenEnabled() override;

  Ref<UiMenuSetupPlayerPreview> m_setupPlayerPreview;
  std::optional<Presets> m_lastSelected;  // its slot
};

/// Lets the menu's skater turn slowly.
class CharacterPreviewRotator : public UIBehaviour {
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;

  Ref<UiPlayerCustomizerHelper> m_playerCustomizerHelper;
};

/// While it is on, the player looks at his skater from where he likes.
class UiPanelFreeLook : public UIBehaviour {
public:
  static void Describe(Schema<UiPanelFreeLook>& schema);

private:
  void WhenEnabled() override;

  Ref<UiCharacterInputControl> m_uiCharacterInputControl;
};

}  // namespace Zanter
