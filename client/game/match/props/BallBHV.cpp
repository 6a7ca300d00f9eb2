#include "client/game/match/props/BallBHV.h"

#include "base/events/GameplayEvents.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "client/game/match/legacy/PlayerBHV.h"
#include "client/game/match/legacy/PlayerInfo.h"
#include "client/game/match/props/BallEffects.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/pawn/animation/AnimatorParameterHandler.h"
#include "engine/animation/Animator.h"
#include "engine/render/Light.h"
#include "engine/render/Line.h"
#include "engine/render/Model.h"
#include "engine/world/World.h"
#include "shared/assets/GlobalConfigsAsset.h"

namespace Zanter {

Ref<BallBHV> BallBHV::OfMatch(const World& world) {
  const GameManager* match = world.Get<GameManager>();
  return match ? match->Ball() : nullptr;
}

Ref<Node> BallBHV::ModelOfMatch(const World& world) {
  const Ref<BallBHV> ball = OfMatch(world);
  return ball ? ball->m_ballModel : nullptr;
}

double BallBHV::Now() const { return m_ballModel->GetWorld()->GetTime().Total(); }

void BallBHV::Initialize(World& world, const GlobalConfigsAsset& configs) {
  m_configs = &configs;
  m_ballModel = world.Instantiate(configs.m_ballModelTemplate, {.m_parent = m_BallModelOriginalParent});
  m_BallModelOriginalParent = m_ballModel->Parent();
  for (const auto& child : m_ballModel->Children()) {
    if (!m_ballMeshRenderer) m_ballMeshRenderer = child->Find<Model>();
  }
  m_ballModelOriginalScale = m_ballMeshRenderer->GetNode().LocalPose().m_scale;
  m_trailRenderer = m_ballModel->Find<Trail>(In::Children);
  m_ballLight = m_ballModel->Find<Light>(In::Children);
  m_ballSoundEmitter = m_ballModel->Find<Tessaryn::Sound::SoundEmitter>();
  if (const auto effects = m_ballModel->Find<BallFXController>()) effects->Initialize(*this);
}

void BallBHV::Release() {
  if (m_ballOwner) m_ballOwner->EquipBall(false);
  Destroy(std::exchange(m_ballModel, {}));
  m_ballLight = nullptr;
  m_ballMeshRenderer = nullptr;
  m_trailRenderer = nullptr;
}

void BallBHV::ActivateTheBall() {
  m_ballActivated = true;
  if (const auto effects = m_ballModel->Find<BallFXController>()) effects->OnBallActivated();
  m_ballMeshRenderer->SetEnabled(true);
  EventsContainer::Gameplay::FireBallActivated();
  if (m_trailRenderer) m_trailRenderer->GetNode().SetActive(true);
  SetLightEnabled(true);
}

void BallBHV::DeactivateTheBall() {
  m_ballActivated = false;
  if (const auto effects = m_ballModel->Find<BallFXController>()) effects->OnBallDeactivated();
  m_ballMeshRenderer->SetEnabled(false);
  EventsContainer::Gameplay::FireBallDeactivated();
  if (m_trailRenderer) m_trailRenderer->GetNode().SetActive(false);
  SetLightEnabled(false);
}

void BallBHV::SetLightEnabled(bool enabled) {
  if (m_ballLight) m_ballLight->SetEnabled(enabled);
}

void BallBHV::UpdateBallTransform(Vec3 position, Quat rotation) {
  const float blendTime = m_configs->m_BallDetachBlendTime;
  const float elapsed = m_ballDetachTime ? float(Now() - *m_ballDetachTime) : blendTime;
  const float done = elapsed < blendTime ? elapsed / blendTime : 1;
  m_ballModel->SetPosition(Lerp(m_ballModel->Position(), position, done));
  m_ballModel->SetRotation(Lerp(m_ballModel->Rotation(), rotation, done));
  m_ballMeshRenderer->GetNode().SetLocalScale(Lerp(m_configs->m_BallAttachToHandScale, m_ballModelOriginalScale, done));
}

// Holding the ball

void BallBHV::OnBallAttachedToPlayer(PlayerBHV& holder) {
  m_ballOwner = &holder;
  holder.EquipBall(true);
  m_hasBallOwner = true;
  AttachBallToHand(holder);
  NotifyGrab(holder, true);
  m_passPlayer = nullptr;
}

void BallBHV::OnBallDetachedFromPlayer() {
  if (const Ref<PlayerBHV> holder = std::exchange(m_ballOwner, {})) {
    holder->EquipBall(false);
    NotifyGrab(*holder, false);
  }
  m_hasBallOwner = false;
  m_ballDetachTime = Now();
  DetachBallFromHand();
}

void BallBHV::NotifyGrab(PlayerBHV& player, bool holds) {
  if (const Ref<Animator> animator = player.PlayerBB().m_AnimController) {
    animator->Set(AnimatorParameterHandler::m_isBallOwnerRTCPID, holds);
  }
  EventsContainer::Gameplay::FirePlayerGrab(&player, this, holds);
  player.PlayerEventContainer().FirePlayerGrab(holds);
}

void BallBHV::AttachBallToHand(const PlayerBHV& player) {
  m_ballModel->SetParent(*player.PlayerBB().m_playerInfo->RightHandSocket());
  m_ballModel->SetLocalPosition(m_teamBallOffsetToHand);
  m_ballMeshRenderer->GetNode().SetLocalScale(m_configs->m_BallAttachToHandScale);
}

void BallBHV::DetachBallFromHand() {
  if (m_ballModel && m_BallModelOriginalParent) m_ballModel->SetParent(*m_BallModelOriginalParent);
}

void BallBHV::StartPassLoopingSound(const Ref<PlayerBHV>& player) {
  if (player) m_passPlayer = player;
}

void BallBHV::StopPassingLoopingSound(const Ref<PlayerBHV>& player) {
  if (player) m_passPlayer = nullptr;
}

}  // namespace Zanter
