#include "client/ui/hud/player/UIPawnStatusWidget.h"

#include "base/utils/Utils.h"
#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "client/game/match/root/GameManager.h"
#include "engine/render/Camera.h"
#include "engine/world/World.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnUtils.h"

namespace Zanter {

void UIPawnStatusWidget::Describe(Schema<UIPawnStatusWidget>& schema) {
  using T = UIPawnStatusWidget;
  schema.Fields<&T::m_PlayerTagText, &T::m_ColorCodedImages, &T::m_HealthImage, &T::m_HealthDamageImage>();
  schema.Optional<&T::m_Animator, &T::m_LockedIndicator>();
}

void UIPawnStatusWidget::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, HudPriority);
  Listen<&UIPawnStatusWidget::OnMatchStarted>(Gameplay::MatchStarted);
  Listen<&UIPawnStatusWidget::OnHealthChanged>(Gameplay::HealthChanged);
  Listen<&UIPawnStatusWidget::OnTargetLocked>(Gameplay::TargetLocked);
}

void UIPawnStatusWidget::Initialize(const SpawnInfoMessageData& spawnInfo) {
  GameManager& match = *GetWorld().Get<GameManager>();
  m_NetworkID = spawnInfo.m_networkId;
  m_TeamID = spawnInfo.m_team;
  PawnUtils::SetDifficultyName(match, m_NetworkID, *m_PlayerTagText);
  for (const auto& image : m_ColorCodedImages)
    image->m_tint = CustomizationUtilities::RetrieveTeamColor(spawnInfo.m_team);
  if (m_LockedIndicator) m_LockedIndicator->SetActive(false);
  m_HealthImage->m_tint = Colour::White;
  // For players who join late, the other skaters may already be hurt.
  if (const PawnProto* pawn = match.GetPawnProtoFromNetworkID(m_NetworkID)) {
    m_skater = &pawn->GetNode();
    m_HealthImage->m_fill = m_HealthDamageImage->m_fill =
        FractionOf(pawn->GetAttributeValue(GameplayAttributeType::Health),
                   pawn->GetAttributeValue(GameplayAttributeType::MaxHealth));
  }
}

void UIPawnStatusWidget::OnUpdate(float deltatime) {
  if (const auto fill = m_trail.Advance(deltatime)) m_HealthDamageImage->m_fill = *fill;
  const Ref<Camera> camera = m_Animator && m_skater ? Utils::MainZanterCamera() : nullptr;
  if (camera)
    m_Animator->Set(NameId(ANIM_PARAM_DISTANCE), Distance(camera->GetNode().Position(), m_skater->Position()));
}

void UIPawnStatusWidget::OnMatchStarted() {
  const PawnProto* localPawn = LocalPawn();
  if (localPawn && localPawn->GetTeamId() == m_TeamID && localPawn->NetworkID() == m_NetworkID) Destroy(GetNode());
}

void UIPawnStatusWidget::OnTargetLocked(uint32_t networkId, bool) {
  if (m_LockedIndicator) m_LockedIndicator->SetActive(networkId == m_NetworkID);
}

void UIPawnStatusWidget::OnHealthChanged(uint32_t networkId, float from, float to, float max) {
  if (networkId != m_NetworkID) return;
  m_trail.Stop();
  m_HealthImage->m_fill = m_HealthDamageImage->m_fill = FractionOf(to, max);
  if (!GetNode().IsActive()) return;
  m_HealthDamageImage->m_fill = FractionOf(from, max);
  m_trail.Start(FractionOf(from, max), FractionOf(to, max), 0.5f);
}

}  // namespace Zanter
