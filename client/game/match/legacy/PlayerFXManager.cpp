#include "client/game/match/legacy/PlayerFXManager.h"

#include "base/events/GameplayEvents.h"
#include "base/events/NetworkEvents.h"
#include "base/logging/Logs.h"
#include "base/utils/LayerInfo.h"
#include "base/utils/Utils.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "client/game/match/legacy/PlayerAnimStateFXBehaviour.h"
#include "client/game/match/legacy/PlayerBHV.h"
#include "client/game/match/legacy/PlayerVelocityAndDraftFX.h"
#include "client/game/vfx/effects/GameFXPooler.h"
#include "engine/animation/Animator.h"
#include "engine/particles/Particles.h"
#include "engine/world/World.h"
#include "shared/assets/GlobalConfigsAsset.h"

namespace Zanter {

void PlayerFXManager::Initialize(PlayerBlackboard* blackboard) {
  m_hub.Add<&PlayerFXManager::OnAllPlayersReadyEvent>(EventsContainer::Network::AllPlayersReady, this);
  m_hub.Add<&PlayerFXManager::OnLocalPlayerChanged>(EventsContainer::Gameplay::LocalPlayerChanged, this);
  m_playerBB = blackboard;
  if (!blackboard) return Logs::LogError(Logs::Cat::VFX, "PlayerFXManager Initialize, PlayerBlackboard is null.");
  PlayerBHV& player = *blackboard->m_playerBHV;
  if (const auto& original = player.Configs().m_VelocityAndDraftFXTemplate) {
    m_velocityAndDraftFX = blackboard->m_playerModel->GetWorld()->Instantiate(original);
    m_velocityAndDraftFX->Stop(true);
    if (const Ref<WindZone> wind = m_velocityAndDraftFX->AirDraftWindZone()) {
      wind->GetNode().SetActive(false);
      SetEffectLayer(m_velocityAndDraftFX->GetNode());
    }
  }
  m_hub.Add<&PlayerFXManager::OnWheelEvent>(player.PlayerEventContainer().PlayerWheels, this);
  m_hub.Add<&PlayerFXManager::OnPlayerGrab>(player.PlayerEventContainer().PlayerGrab, this);
  if (!blackboard->m_AnimController) return;
  for (const auto& state : blackboard->m_AnimController->GetNode().FindAll<PlayerAnimStateFXBehaviour>()) {
    state->Initialize(*blackboard);
  }
}

void PlayerFXManager::OnDestroy() {
  m_hub.Clear();
  if (m_velocityAndDraftFX) Destroy(m_velocityAndDraftFX->GetNode());
  if (m_playerBB) std::exchange(m_playerBB, nullptr)->m_playerAudioManager.StopAll();
}

void PlayerFXManager::SetEffectLayer(Node& effect) const {
  Utils::UpdateLayerRecursively(effect, m_isReplayPlayer ? LayerInfo::m_replayLayerID : LayerInfo::m_playerLayerID);
}

void PlayerFXManager::OnUpdate(float deltaTime) {
  if (!m_playerBB || !m_playerBB->m_playerBHV) return;
  UpdateGroundCollisionSurfaceType();
  UpdateVelocityAndDraftFx(deltaTime);
}

void PlayerFXManager::UpdateGroundCollisionSurfaceType() {
  constexpr float MaxDistance = 2;  // distance below the hips in metres
  if (!m_playerBB->m_AnimController) return;
  if (!m_hipTransform) {
    m_hipTransform = m_playerBB->m_AnimController->Find(BodyPart::Hips);
    return Logs::LogWarning(Logs::Cat::VFX,
                            "PlayerFXController.UpdateGroundCollisionSurfaceType - m_hipTransform is {0}",
                            m_hipTransform ? m_hipTransform->Name() : "null");
  }
  World& world = *m_hipTransform->GetWorld();
  const Vec3 down = -m_playerBB->m_playerBHV->GroundNormal();
  if (down == Vec3::Zero) return;  // the player is in the air
  if (const auto hit = GroundSurface::Cast(world, {m_hipTransform->Position(), down}, MaxDistance)) {
    m_ground.Set(Utils::GetCollisionSurfaceTypeAtCol(*hit), world,
                 m_playerBB->m_playerAudioManager.m_PlayerSoundEmitter);
  }
}

bool PlayerFXManager::IsIdle() const { return m_playerBB->m_playerBHV->GetVelocity().Length() < 0.1f; }

void PlayerFXManager::UpdateVelocityAndDraftFx(float) {
  const PlayerBHV& player = *m_playerBB->m_playerBHV;
  const GlobalConfigsAsset& configs = player.Configs();
  if (!m_velocityAndDraftFX || (configs.m_VelocityFxOnlyOnLocalPlayer && !player.m_isLocalPlayer)) return;
  const Vec3 velocity = player.GetVelocity();
  const bool isFast = !IsIdle() && velocity.Length() >= configs.m_MinSpeedForVelocityAndDraftFX;
  // The effect's own state can't be used, because a stopped effect counts as playing until its last particles are gone.
  if (std::exchange(m_showsSpeedLines, isFast) != isFast) {
    isFast ? m_velocityAndDraftFX->Play(nullptr, nullptr, nullptr) : m_velocityAndDraftFX->Stop(false);
  }
  if (isFast) m_velocityAndDraftFX->EnableAirDraftFx(false);

  const Node& model = *m_playerBB->m_playerModel;
  Node& lines = m_velocityAndDraftFX->GetNode();
  const Quat backwards = Quat::LookRotation(velocity == Vec3::Zero ? model.Forward() : -velocity.Normalized());
  lines.SetRotation(Slerp(lines.Rotation(), backwards, configs.m_AirDraftFXOrientationSmoothing));
  lines.SetPosition(model.Position() + player.GroundNormal() * configs.m_VelocityFxVerticalOffset -
                    lines.Forward() * configs.m_BaseVelocityFXHorizontalOffset);
}

void PlayerFXManager::OnPlayerDashed(const PlayerBHV& source, const PlayerBHV& target) const {
  const size_t level = source.GetVelocity().Length() > 0.5f;
  const auto& levels = source.Configs().m_ImpactVfxLevels;
  const GameFXPooler* pooler = target.m_playerModel->GetWorld()->Get<GameFXPooler>();
  if (!pooler || level >= levels.size() || !levels[level].m_ImpactVfx.m_ZanterFxTemplate) return;
  const Ref<ZanterFXBase> impact =
      pooler->TriggerZanterFX(levels[level].m_ImpactVfx.m_ZanterFxTemplate, target.m_playerModel.Get(),
                              target.PlayerBB().m_AnimController.Get(), nullptr);
  if (impact) SetEffectLayer(impact->GetNode());
}

}  // namespace Zanter
