#include "client/pawn/view/DamageAwarenessHandler.h"

#include "client/abilities/data/GlobalAbilitySettings.h"
#include "client/input/camera/CameraSystem.h"
#include "client/pawn/core/ISimulationWorld.h"
#include "client/pawn/core/PawnProto.h"
#include "client/pawn/data/PawnUtils.h"
#include "engine/world/World.h"

namespace Zanter {

DamageAwarenessHandler* DamageAwarenessHandler::Of(const PawnProto& pawn) {
  return static_cast<DamageAwarenessHandler*>(pawn.GetHandler(HandlerID::DamageAwareness));
}

void DamageAwarenessHandler::OnGiveControl() {
  const auto configs = m_PawnProto->World().Tables().m_GlobalConfigs;
  const auto settings = configs ? configs->m_GlobalAbilitySettings : nullptr;
  const auto camera = CameraSystem::InGame();
  if (m_IsInitialized || !camera || !settings || !settings->m_HitDirectionIndicator) return;
  m_IsInitialized = true;
  m_duration = settings->m_DamageAwarenessDuration;
  for (Indicator& indicator : m_HitDirectionalIndicators) {
    indicator.m_node =
        camera->GetWorld().Instantiate(settings->m_HitDirectionIndicator, {.m_parent = &camera->GetNode()});
    Show(indicator);
  }
}

void DamageAwarenessHandler::AddHit(uint32_t networkIdInstigator) {
  const PawnProto* attacker = m_IsInitialized ? m_PawnProto->World().FindPawn(networkIdInstigator) : nullptr;
  if (!attacker) return;
  auto& all = m_HitDirectionalIndicators;
  auto indicator = std::ranges::find_if(
      all, [&](const Indicator& i) { return i.m_hit && i.m_hit->NetworkIdInstigator == networkIdInstigator; });
  if (indicator == all.end()) indicator = std::ranges::find_if(all, [](const Indicator& i) { return !i.m_hit; });
  if (indicator == all.end()) return;
  indicator->m_hit = {networkIdInstigator, attacker->GetNode().Position() - m_PawnProto->GetNode().Position()};
  Show(*indicator);
}

void DamageAwarenessHandler::OnUpdate(float deltaTime, PawnContext&) {
  for (Indicator& indicator : m_HitDirectionalIndicators) {
    if (!indicator.m_hit) continue;
    indicator.m_hit->m_age += deltaTime;
    if (indicator.m_hit->m_age > m_duration) indicator.m_hit.reset();
    Show(indicator);
  }
}

void DamageAwarenessHandler::Show(const Indicator& indicator) const {
  if (!indicator.m_node) return;
  indicator.m_node->SetActive(indicator.m_hit.has_value());
  if (!indicator.m_hit) return;
  const Vec3 ahead = m_PawnProto->m_ControlInput.m_CameraForward, towards = indicator.m_hit->m_towards;
  const float angle = SignedAngle(Vec2{ahead.x, ahead.z}, Vec2{towards.x, towards.z}) + 90;
  indicator.m_node->Children().front()->SetLocalRotation(Quat::AngleAxis(angle, Vec3::Forward));
}

void DamageAwarenessHandler::OnDestroying() {
  for (const Indicator& indicator : m_HitDirectionalIndicators) Destroy(indicator.m_node);
}

}  // namespace Zanter
