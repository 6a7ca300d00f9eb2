#include "client/ui/hud/models/HudDataManager.h"

#include "base/binding/DataInterface.h"
#include "base/binding/DependencyInjector.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/hud/modes/Scoreboard.h"
#include "engine/canvas/drawing/Sprite.h"

namespace Zanter {

void IHudDataManager::Describe(Schema<IHudDataManager>& s) {
  using I = IHudDataManager;
  Loomark::Bindable<&I::HealthValue, &I::HealthDamageValue, &I::StaminaValue, &I::StaminaChangedValue, &I::ManaValue,
                    &I::ManaChangedValue, &I::RespawnCountdownValue, &I::IsRespawnActive, &I::WarmupCountdownValue,
                    &I::IsWarmupCountdownActive, &I::ControlZoneProgression, &I::ControlZoneName,
                    &I::ControlZoneOwnerColor, &I::ControlZoneCapturingColor, &I::ControlZoneIcon,
                    &I::ControlZoneDistance, &I::ControlZoneCallToAction, &I::ControlZonePoints,
                    &I::ControlZonePointsVisible, &I::ControlZoneCaptureHaloVisible,
                    &I::ControlZoneGroupCaptureStealOrClearSprite, &I::ControlZoneInCaptureStealOrClearVisible,
                    &I::PointsOnKill, &I::PointsOnKillVisible, &I::CrosshairColor, &I::LockedOnAnotherPlayer,
                    &I::HitPlayer, &I::MeleeCharacter, &I::IsHurt, &I::IsOutOfStamina, &I::OpenScoreboard>(s);
}

HudDataManager& HudDataManager::Get() {
  return dynamic_cast<HudDataManager&>(*Loomark::DependencyInjector::instance().GetDependency<IHudDataManager>());
}

const HudDataManager::Zone& HudDataManager::ZoneAt(int zone) const {
  static const Zone unknown;
  const auto found = m_zones.find(zone);
  return found == m_zones.end() ? unknown : found->second;
}

void HudDataManager::OpenScoreboard() {
  if (const auto board = ScreenScoreboard::InMatch()) board->ShowScoreboard();
}

}  // namespace Zanter
