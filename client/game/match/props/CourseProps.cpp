#include "client/game/match/props/CourseProps.h"

#include "base/events/GameplayEvents.h"
#include "base/logging/Logs.h"
#include "client/game/vfx/rendering/ArenaLights.h"
#include "engine/object/Node.h"
#include "engine/render/Drawable.h"
#include "engine/type/Schema.h"

namespace Zanter {

void LapManager::Describe(Schema<LapManager>& schema) {
  using T = LapManager;
  schema.Fields<&T::m_lightIntensityNeon, &T::m_durationAnimation, &T::m_ArrowOffset, &T::m_bannerColor,
                &T::m_GateMarkers, &T::m_thresholdPercentagesPerGate>();
  schema.Optional<&T::m_ArrowRootTransform, &T::m_NeonLightComponent>();
}

void LapManager::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  GetNode().SetActive(false);
}

void LapManager::ResetLaps(bool) {
  ResetLapsContextual();
  m_lapCount = m_nbGatesPassed = 0;
}

void LapManager::ResetLapsContextual() {
  if (m_NeonLightComponent) m_NeonLightComponent->Reset();
}

int32_t LapManager::GetZoneIdFromPosition(Vec3) const {
  constexpr float progress = 0;
  constexpr size_t lastZone = 4;
  const std::vector<float>& thresholds = m_thresholdPercentagesPerGate;
  for (size_t zone = 1; zone < lastZone; ++zone) {
    if (zone >= thresholds.size()) return 0;
    if (thresholds[zone - 1] <= progress && progress <= thresholds[zone]) return int32_t(zone);
  }
  return thresholds[lastZone - 1] <= progress ? lastZone : 0;
}

void TrackPoint::Describe(Schema<TrackPoint>& schema) {
  schema.Fields<&TrackPoint::m_trackId, &TrackPoint::m_pointId>();
}

void TimeAttackGate::Describe(Schema<TimeAttackGate>& schema) { schema.Fields<&TimeAttackGate::m_gatePassedSound>(); }

void Checkpoint::Describe(Schema<Checkpoint>& schema) { schema.Fields<&Checkpoint::m_checkpointNumber>(); }

// Stars

void StarBehavior::Describe(Schema<StarBehavior>& schema) {
  using T = StarBehavior;
  schema.Fields<&T::m_starOpenBlueMaterial, &T::m_starOpenRedMaterial, &T::m_starCloseMaterial>();
}

void StarBehavior::closeStar() {
  m_starTeam = 0;
  if (const Ref<Drawable> model = GetNode().Find<Drawable>()) model->SetMaterial(m_starCloseMaterial);
}

void StarManager::Describe(Schema<StarManager>& schema) {
  schema.Fields<&StarManager::m_modifierToTrigger, &StarManager::m_starSounds, &StarManager::m_starComplete>();
}

void StarManager::OnStart() {
  m_stars = GetNode().FindAll<StarBehavior>();
  for (int32_t id = 0; const Ref<StarBehavior>& star : m_stars) star->m_starId = id++;
  if (m_stars.size() == m_starSounds.size()) return;
  Logs::LogWarning(Logs::Cat::CCC, "The StarManager contains [{0}] stars but only have [{1}] sounds referenced.",
                   m_stars.size(), m_starSounds.size());
}

void StarManager::starActivated(const StarBehavior&, uint8_t teamId) {
  if (!std::exchange(m_isListening, true)) {
    Listen<&StarManager::OnBallActivated>(EventsContainer::Gameplay::BallActivated);
  }
  const auto isTheirs = [&](const Ref<StarBehavior>& star) { return star->m_starTeam == teamId; };
  if (std::ranges::all_of(m_stars, isTheirs)) m_modifierToTrigger.Raise(teamId);
}

void StarManager::OnBallActivated() {
  for (const Ref<StarBehavior>& star : m_stars) star->closeStar();
}

}  // namespace Zanter
