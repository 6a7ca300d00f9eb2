#include "shared/abilities/kinds/ReactionAbilities.h"

#include "base/logging/Logs.h"
#include "shared/abilities/data/ContactResolutionSettings.h"
#include "shared/abilities/data/HitColliderZoneParameters.h"
#include "shared/abilities/system/AbilityParameters.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnSettings.h"

namespace Zanter {

// Hit reaction

RunType HitReactionAbility::GetAbilityRunType() const {
  return m_AbilityData && Data().m_HitReactionType == HitReactionType::Soft ? RunType::Parallel : RunType::Primary;
}

HitReactionAbilityParameters* HitReactionAbility::HitReactionParameters() const {
  return dynamic_cast<HitReactionAbilityParameters*>(AbilityParameters());
}

void HitReactionAbility::OnStart() {
  Logs::LogVerbose(Logs::Cat::ABILITIES, "HitReaction - On Start");
  HitReactionAbilityParameters* hit = HitReactionParameters();
  if (!hit || !hit->m_Instigator) return;
  const Vec3 direction = Owner().GetNode().Position() - hit->m_Instigator->GetNode().Position();
  Owner().Context().m_HitDirection = m_AbilityState.m_HitDirection = direction;
  hit->m_HitDirAnimParameters[HitReactionAbilityParameters::HitDirX].m_Value = direction.x;
  hit->m_HitDirAnimParameters[HitReactionAbilityParameters::HitDirZ].m_Value = direction.z;
}

void HitReactionAbility::OnStartRollback() { Owner().Context().m_HitDirection = m_AbilityState.m_HitDirection; }

/// Repeats the direction while this reaction moves the pawn, because a soft reaction that has started since has written
/// its own.
AbilityStatus HitReactionAbility::OnUpdate(float) {
  if (IsMovementPhaseOverriden()) Owner().Context().m_HitDirection = m_AbilityState.m_HitDirection;
  return DoneIf(IsTimeOver());
}

void HitReactionAbility::OnStop() { Logs::LogVerbose(Logs::Cat::ABILITIES, "HitReaction - On Stop"); }

AbilityTags HitColliderZoneParameters::GetAbilityCurrentTags(const PawnProto& pawn) const {
  Ref<HitReactionAbilityData> reaction =
      m_AttackType == AttackType::Exotic ? m_ExoticContactResultAbilityData : nullptr;
  const Ref<ContactResolutionSettings>& contacts = pawn.Settings().m_ContactResolutionSettingsOverride;
  if (!reaction && contacts) reaction = contacts->GetHitReactionForType(m_AttackType);
  return reaction ? reaction->GetAllTags() : AbilityTags::None;
}

// Death

void DeathAbility::OnOwnerRespawned() {
  Owner().OnRespawn().RemoveAllOf(this);
  MarkForStop();
}

// Emote

void EmoteAbility::OnStart() {
  Logs::LogInfo(Logs::Cat::ABILITIES, "Emote - On Start");
  m_Status = AbilityStatus::Running;
}

AbilityStatus EmoteAbility::OnUpdate(float) {
  if (IsTimeOver() || Owner().Context().m_Input.IsMoveInput()) SetAbilityDone();
  return m_Status;
}

void EmoteAbility::OnStop() { Logs::LogInfo(Logs::Cat::ABILITIES, "Emote - On Stop"); }

}  // namespace Zanter
