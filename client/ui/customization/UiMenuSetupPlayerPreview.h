#pragma once
#include "client/ui/flow/locker/Menu.h"
#include "engine/math/Vec2.h"
#include "engine/world/Routine.h"
#include "shared/customization/PlayerCustom.h"

namespace Zanter {

/// Setup of the menu scene in which players look at their skater from close up, and change its outfit.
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
  RoutineHandle m_cameraMove;
};

}  // namespace Zanter
