#include "shared/bots/data/BotCharacterSelector.h"

#include "shared/bots/data/AISettings.h"
#include "shared/match/data/ArenaStartConfig.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include "shared/pawn/data/PawnUtils.h"

namespace Zanter {

int32_t BotCharacterSelector::ResolveBehaviorDataID(const BehaviorData* data) const {
  return m_tables.m_BehaviorData.ResolveID(data);
}

BehaviorData* BotCharacterSelector::ResolveBehaviorData(int32_t id) const {
  return m_tables.m_BehaviorData.Resolve(id);
}

int32_t BotCharacterSelector::SelectBehaviorData(const BehaviorDataSelection::SelectionCriteria& criteria) const {
  if (!m_settings) return InvalidBehaviorDataID;
  for (const Ref<BehaviorData>& data : m_settings->m_OfficialBehaviorDatas) {
    if (data && criteria.Evaluate(*data)) return ResolveBehaviorDataID(data.Get());
  }
  return InvalidBehaviorDataID;
}

PawnDescriptor* BotCharacterSelector::SelectPawnDescriptor(const ArenaStartConfig& config, uint8_t team) const {
  if (config.m_ForcedWeaponClass) return m_tables.ResolveWeaponClass(*config.m_ForcedWeaponClass);
  PawnDescriptor* lacking = GetUnfilledRolePawnDescriptor(team, config);
  return lacking ? lacking : GetRandomElement(m_tables.GetOfficialPawnDescriptors());
}

PawnDescriptor* BotCharacterSelector::GetUnfilledRolePawnDescriptor(uint8_t team,
                                                                    const ArenaStartConfig& config) const {
  if (!m_settings) return nullptr;
  for (const TeamRole role : m_settings->PriorityRoleAssignment()) {
    if (PawnDescriptor* character = GetRandomPawn(role, team, config)) return character;
  }
  return nullptr;
}

PawnDescriptor* BotCharacterSelector::GetRandomPawn(TeamRole role, uint8_t team, const ArenaStartConfig& config) const {
  for (const auto& pawn : config.m_playerSpawnInfos) {
    const PawnDescriptor* character = m_tables.ResolvePawnDescriptor(pawn->m_pawnDescriptorID);
    if (pawn->m_team == team && character && character->m_PawnTeamRole == role) return nullptr;
  }
  const std::vector<PawnDescriptor*> choice = m_tables.GetOfficialPawnDescriptorsForTeamRole(role);
  return choice.empty() ? nullptr : GetRandomElement(choice);
}

}  // namespace Zanter
