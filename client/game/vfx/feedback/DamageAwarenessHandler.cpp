/*
 * Turns hits on the controlled pawn into arrows attached to the camera. OnGiveControl prepares a
 * pool of indicators, AddHit assigns one to each attacker, and OnUpdate turns the arrows with the
 * view until their time is over. Until OnGiveControl has found a camera and the settings, AddHit
 * ignores hits, so m_RuntimeHitData stays empty and OnUpdate never touches the missing pool.
 */
#include "client/game/vfx/feedback/DamageAwarenessHandler.h"

#include "engine/render/Camera.h"
#include "engine/world/World.h"
#include "shared/abilities/data/GlobalAbilitySettings.h"
#include "shared/pawn/core/ISimulationWorld.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnUtils.h"

namespace Zanter {

DamageAwarenessHandler* DamageAwarenessHandler::Of(const PawnProto& pawn) {
  return static_cast<DamageAwarenessHandler*>(pawn.GetHandler(HandlerID::DamageAwareness));
}

void DamageAwarenessHandler::OnGiveControl() {
  const auto configs = m_PawnProto->World().Tables().m_GlobalConfigs;
  const auto settings = configs ? configs->m_GlobalAbilitySettings : nullptr;
  const auto camera = m_PawnProto->ProtoBB().m_PlayerCamera;
  // A call that finds something missing leaves the handler uninitialized, so a later call can
  // still succeed. After a success, further calls change nothing.
  if (m_IsInitialized || !camera || !settings || !settings->m_HitDirectionIndicator) return;
  m_IsInitialized = true;
  m_duration = settings->m_DamageAwarenessDuration;
  const auto make = [&](int) {
    Node& view = camera->GetNode();
    m_made.push_back(view.GetWorld()->Instantiate(settings->m_HitDirectionIndicator, {.m_parent = &view}));
    m_made.back()->SetActive(false);
    return m_made.back();
  };
  m_HitDirectionalIndicators.emplace(
      int(m_MaxIndicatorCounts), make, +[](Node& indicator) { indicator.SetActive(false); }, 0,
      "Hit directional indicator");
  m_RuntimeHitData.reserve(m_MaxIndicatorCounts);
}

Vec3 DamageAwarenessHandler::LevelCameraForward() const {
  const Vec3 forward = m_PawnProto->m_ControlInput.m_CameraForward;
  return Vec3{forward.x, 0, forward.z}.Normalized();
}

void DamageAwarenessHandler::AddHit(uint32_t networkIdInstigator) {
  const PawnProto* attacker = m_IsInitialized ? m_PawnProto->World().FindPawn(networkIdInstigator) : nullptr;
  if (!attacker) return;
  int index = InvalidIndex;
  const auto known = std::ranges::find(m_RuntimeHitData, networkIdInstigator, &RuntimeHitData::NetworkIdInstigator);
  if (known != m_RuntimeHitData.end()) {
    index = known->PoolIndex;
    // The new entry below takes over the same arrow and restarts its time, so a repeated hit works
    // even if all five arrows are in use.
    m_RuntimeHitData.erase(known);
  } else if (Node* taken = nullptr; m_RuntimeHitData.size() < m_MaxIndicatorCounts) {
    index = m_HitDirectionalIndicators->CreateElement(taken);
  }
  if (index == InvalidIndex) return;
  // Measured relative to the view, because the body of a stunned skater doesn't rotate with it.
  const Vec3 away = m_PawnProto->GetNode().Position() - attacker->GetNode().Position(), forward = LevelCameraForward();
  // An unrotated arrow points right, hence the 90 degrees. For an attacker straight behind, `away`
  // has the direction of `forward`, so the angle is 0 - 90 = -90 and the arrow points down. For
  // one straight ahead it is 180 - 90 = 90, and the arrow points up.
  const float angle = SignedAngle(Vec3{away.x, 0, away.z}, forward, Vec3::Up) - 90;
  m_RuntimeHitData.push_back({networkIdInstigator, forward, angle, index, m_PawnProto->World().CommandTime().m_tick});
  Turn(m_RuntimeHitData.back());
}

void DamageAwarenessHandler::OnUpdate(float, PawnContext&) {
  std::erase_if(m_RuntimeHitData, [this](const RuntimeHitData& hit) {
    const bool isOver = m_PawnProto->World().CommandTime().DurationSinceTick(hit.StartTick) > m_duration;
    isOver ? m_HitDirectionalIndicators->ReturnToPool(hit.PoolIndex) : Turn(hit);
    return isOver;
  });
}

void DamageAwarenessHandler::Turn(const RuntimeHitData& hit) {
  Node* indicator = m_HitDirectionalIndicators->GetElement(hit.PoolIndex);
  if (!indicator) return;
  // Adds how far the view has turned since the hit. With a start angle of 90 and a turn of 30
  // degrees, the arrow is at 120.
  const float angle = SignedAngle(hit.CameraForward, LevelCameraForward(), Vec3::Up) + hit.StartAngle;
  indicator->Children().front()->SetLocalRotation(Quat::AngleAxis(angle, Vec3::Forward));
  indicator->SetActive(true);
}

void DamageAwarenessHandler::OnDestroying() {
  for (const Ref<Node>& indicator : m_made) Destroy(indicator);
  m_RuntimeHitData.clear();
  m_HitDirectionalIndicators.reset();
  m_IsInitialized = false;
}

}  // namespace Zanter
