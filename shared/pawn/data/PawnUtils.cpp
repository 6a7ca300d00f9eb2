#include "shared/pawn/data/PawnUtils.h"

#include "engine/canvas/text/Label.h"
#include "engine/canvas/text/Markup.h"
#include "engine/content/Content.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

PawnUtils::PawnUtils(Content& content, Ref<GlobalConfigsAsset> globalConfigs)
    : m_PawnSettings(content.LoadAll<PawnSettings>("PawnSettings")),
      m_PawnDescriptors(content.LoadAll<PawnDescriptor>("PawnDescriptors")),
      m_BehaviorData(content.LoadAll<BehaviorData>("BehaviorData")),
      m_Abilities(content.LoadAll<BaseAbilityData>("Abilities")),
      m_Projectiles(content.LoadAll<BaseProjectileData>("Data")),
      m_GlobalConfigs(globalConfigs) {}

PawnDescriptor* PawnUtils::ResolveWeaponClass(WeaponClass weaponClass) const {
  for (const Ref<PawnDescriptor>& descriptor : m_PawnDescriptors) {
    if (descriptor->m_PawnWeaponClass == weaponClass) return descriptor.Get();
  }
  return m_PawnDescriptors.Resolve(0);
}

std::vector<PawnDescriptor*> PawnUtils::GetOfficialPawnDescriptors() const {
  std::vector<PawnDescriptor*> official;
  for (const Ref<PawnDescriptor>& descriptor : m_PawnDescriptors) {
    if (descriptor->m_Status == PawnDescriptor::ProductionStatus::Official) official.push_back(descriptor.Get());
  }
  return official;
}

std::vector<PawnDescriptor*> PawnUtils::GetOfficialPawnDescriptorsForTeamRole(TeamRole role) const {
  std::vector<PawnDescriptor*> official = GetOfficialPawnDescriptors();
  std::erase_if(official, [&](const PawnDescriptor* descriptor) { return descriptor->m_PawnTeamRole != role; });
  return official;
}

FightAttitude PawnUtils::ComputeFightAttitude(const PawnBase& a, const PawnBase& b) {
  return ComputeFightAttitude(a.GetTeamId(), b.GetTeamId());
}

std::string_view PawnUtils::GetDifficultyPrefix(BotDifficulty difficulty) {
  switch (difficulty) {
    case BotDifficulty::Easy: return "E";
    case BotDifficulty::Medium: return "M";
    case BotDifficulty::Hard: return "H";
    case BotDifficulty::VeryHard: return "VH";
    case BotDifficulty::Master: return "Ma";
    default: return "Unknown";
  }
}

void PawnUtils::SetDifficultyName(ISimulationWorld& match, uint32_t networkId, Label& label) {
  const PawnProto* pawn = match.FindPawn(networkId);
  const std::string name = pawn ? pawn->GetName() : "";
  label.SetText(label.m_tags ? Escape(name) : name);
}

}  // namespace Zanter
