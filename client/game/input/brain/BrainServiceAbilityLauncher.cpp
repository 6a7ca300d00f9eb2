#include "client/game/input/brain/BrainServiceAbilityLauncher.h"

#include "base/logging/Logs.h"
#include "client/game/input/brain/BrainBase.h"
#include "engine/log/ProfileScope.h"
#include "shared/abilities/system/AbilityLaunchTable.h"
#include "shared/input/BrainSettings.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnUtils.h"

namespace Zanter {

void BrainServiceAbilityLauncher::OnInitialize() {
  const PawnProto& pawn = *m_OwnerBrain->PawnProto();
  m_AbilityLaunchTable = pawn.Settings().m_AbilityLaunchTable;
  const auto& configs = pawn.World().Tables().m_GlobalConfigs;
  if (!m_AbilityLaunchTable && configs && configs->m_BrainSettings) {
    m_AbilityLaunchTable = configs->m_BrainSettings->m_DefaultAbilityLaunchTable;
  }
  if (m_AbilityLaunchTable) return;
  Logs::LogError(Logs::Cat::GAMEPLAY, "BrainServiceAbilityLauncher: You don't have a valid Ability Launch Table!");
}

/// Uses the pawn's command, which was stored for this tick and is sent to the server.
void BrainServiceAbilityLauncher::CommandTick(const BrainServiceContext&) {
  const ProfileScope scope("BrainServiceAbilityLauncher.UpdateInternal");
  PawnProto& pawn = *m_OwnerBrain->PawnProto();
  if (m_AbilityLaunchTable) pawn.AbilitySystem().LaunchAbilities(*m_AbilityLaunchTable, pawn.m_ControlInput);
}

void BrainServiceAbilityLauncher::SetShouldCancellAll(bool shouldCancel) const {
  if (IsActive()) m_OwnerBrain->PawnProto()->AbilitySystem().SetShouldCancellAll(shouldCancel);
}

}  // namespace Zanter
