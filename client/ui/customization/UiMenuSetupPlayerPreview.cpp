/*
 * Puts the skater in place and moves the camera of the preview scene. When the setup wakes, the
 * list of focus points becomes a map by slot, which FocusCamera searches. Activation places the
 * skater and glides to the Full view. Glides work on the camera's world position over several
 * frames, while zooming and panning change its local position at once.
 */
#include "client/ui/customization/UiMenuSetupPlayerPreview.h"

#include "engine/render/Camera.h"
#include "engine/world/World.h"

namespace Zanter {

Ref<UiMenuSetupPlayerPreview> UiMenuSetupPlayerPreview::Find(Menu::MenuSetup setup) {
  return Menu::Get() ? dynamic_cast<UiMenuSetupPlayerPreview*>(Menu::Get()->GetSetup(setup).Get()) : nullptr;
}

void UiMenuSetupPlayerPreview::OnSetupAwaked(ZanterBehaviourRegister&) {
  for (const FocusPointsCamera& point : m_FocusPointsCamera) {
    // emplace doesn't replace an existing key, so a second point for the same slot would otherwise
    // be ignored silently.
    if (!m_focusPointsCameraDictionary.emplace(point.m_focusPoint, point.m_cameraPosition).second)
      throw std::logic_error("A slot has two focus points");
  }
}

void UiMenuSetupPlayerPreview::OnSetupActivated() {
  MovePlayerToPosition();
  FocusCamera(Presets::Full);
}

void UiMenuSetupPlayerPreview::FocusCamera(Presets slot) {
  const auto point = m_focusPointsCameraDictionary.find(slot);
  if (point == m_focusPointsCameraDictionary.end()) return;
  // Two glides at once would both set the camera's position in every frame, so the old one has to
  // end first.
  m_cameraMove.Stop();
  m_cameraMove = Run(GlideCamera(point->second->Position(), 0.3f));
}

Routine UiMenuSetupPlayerPreview::GlideCamera(Vec3 target, float seconds) {
  Node& camera = SetupCamera()->GetNode();
  const Vec3 start = camera.Position();
  for (float elapsed = 0; elapsed < seconds; elapsed += GetWorld().GetTime().Delta()) {
    camera.SetPosition(Lerp(start, target, elapsed / seconds));
    co_await NextFrame();
  }
  // The loop stops short of the target: with 0.3 s and frames of 0.2 s it sets 0 and 2/3 of the
  // way, then ends. This step covers the rest.
  camera.SetPosition(target);
}

void UiMenuSetupPlayerPreview::RotateCharacter(float degrees) {
  Node& turned = m_cameraRoot ? *m_cameraRoot : *GetMenu().Player();
  turned.SetLocalRotation(turned.LocalPose().m_rotation * Quat::AngleAxis(-degrees, Vec3::Up));
}

void UiMenuSetupPlayerPreview::MoveCamera(float Vec3::*axis, float amount, Vec2 limits) {
  Node& camera = SetupCamera()->GetNode();
  Vec3 position = camera.LocalPose().m_position;
  position.*axis = Clamp(position.*axis + amount, limits.x, limits.y);
  camera.SetLocalPosition(position);
}

void UiMenuSetupPlayerPreview::FocusPointsCamera::Describe(Schema<FocusPointsCamera>& schema) {
  schema.Fields<&FocusPointsCamera::m_focusPoint, &FocusPointsCamera::m_cameraPosition>();
}

void UiMenuSetupPlayerPreview::Describe(Schema<UiMenuSetupPlayerPreview>& schema) {
  using T = UiMenuSetupPlayerPreview;
  schema.Fields<&T::m_playerPosition, &T::m_zoomLimits, &T::m_verticalLimits, &T::m_horizontalLimits,
                &T::m_FocusPointsCamera>();
  // May be left unset, because RotateCharacter then turns the player's node.
  schema.Optional<&T::m_cameraRoot>();
}

}  // namespace Zanter
