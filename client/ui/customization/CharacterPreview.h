#pragma once
#include "client/ui/flow/locker/Menu.h"
#include "client/ui/widgets/ItemLists.h"
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/events/Handlers.h"
#include "engine/world/Routine.h"
#include "shared/customization/PlayerCustom.h"

// The stage in the menus on which players try on clothes, and its controls. A null item always means that nothing is
// selected.
namespace Zanter {

struct ShopItem;

class UiMenuSetupPlayerPreview : public UiSetupBase {
public:
  /// Returns null if the menu scene isn't loaded or if its setup is of another class.
  static Ref<UiMenuSetupPlayerPreview> Find(Menu::MenuSetup setup);

  void MovePlayerToPosition() { MovePlayerTo(*m_playerPosition); }
  /// Moves the camera smoothly to the slot's focus point. Does nothing if the slot has none.
  void FocusCamera(Presets slot);
  void RotateCharacter(float degrees);
  // These move the camera along one axis of its parent, in metres, within the limits of that axis.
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
  Ref<Node> m_cameraRoot;  // if set, this node rotates instead of the skater
  Vec2 m_zoomLimits{1, 10}, m_verticalLimits{-10, 10}, m_horizontalLimits{-5, 5};
  std::vector<FocusPointsCamera> m_FocusPointsCamera;
  std::map<Presets, Ref<Node>> m_focusPointsCameraDictionary;
  Running m_cameraMove;
};

/// Rotates, zooms and pans a stage with the mouse or the pad. Drags and the mouse wheel work on its own element.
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
  /// `delta` is the total movement of this frame in pixels.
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
  /// Handles drags with the right mouse button, because the canvas reports only those with the left one.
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
  Vec2 m_dragged;  // sum for this frame, because a mouse reports several movements per frame
};

/// Dresses the skater in the menus with the selected item.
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

/// Points the camera at the slot of the selected item.
class CharacterPreviewFocusCamera : public UIBehaviour, public ILayerSelectionListener<const ShopItem*> {
public:
  void OnSelected(const ShopItem* item) override;
  void UpdateFocus();

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void WhenEnabled() override;

  Ref<UiMenuSetupPlayerPreview> m_setupPlayerPreview;
  std::optional<Presets> m_lastSelected;  // slot of the last selected item
};

/// Slowly rotates the skater in the menus.
class CharacterPreviewRotator : public UIBehaviour {
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;

  Ref<UiPlayerCustomizerHelper> m_playerCustomizerHelper;
};

/// While this panel is active, players can look at their skater from any side.
class UiPanelFreeLook : public UIBehaviour {
public:
  static void Describe(Schema<UiPanelFreeLook>& schema);

private:
  void WhenEnabled() override;

  Ref<UiCharacterInputControl> m_uiCharacterInputControl;
};

}  // namespace Zanter
