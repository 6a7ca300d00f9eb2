#include "server/bots/BotMove.h"

#include "server/fight/Projectiles.h"
#include "shared/abilities/data/ProjectileData.h"
#include "shared/bots/data/ReflectedAIAbilityDataRegistry.h"

namespace Zanter::Server {
namespace {

constexpr float FarthestShot = 14;  // metres

BotMove DescribeMove(const AbilityLaunchEntry& entry, ReflectedAIAbilityDataRegistry& registry) {
  using namespace AIMetaData;
  BotMove move{&entry};
  const BaseAbilityData& data = move.Data();
  registry.PopulateReflectedData(data);
  const BaseProjectileData* projectile = nullptr;
  std::span<const RangedAttackChargeLevelData> levels;
  registry.TryGetReflectedData<ProjectileDataAttribute>(data, projectile);
  registry.TryGetReflectedData<ProjectileSpeedAttribute>(data, move.m_speed);
  registry.TryGetReflectedData<ChargeLevelDataAttribute>(data, levels);
  for (size_t i = 0; i + 1 < levels.size(); ++i) move.m_chargeTime += levels[i].m_ChargeTimeToNextLevel;
  if (!projectile && !levels.empty()) projectile = levels[0].m_ProjectileData.Get();

  if (!move.IsMelee()) move.m_range = FarthestShot;
  if (const auto* simple = dynamic_cast<const SimpleProjectileData*>(projectile); simple && simple->m_UsesGravity) {
    move.m_gravity = Projectiles::Gravity * simple->m_GravityMultiplier;
  } else if (const auto* boomerang = dynamic_cast<const BoomerangProjectileData*>(projectile)) {
    move.m_range = boomerang->m_ThrowDistance - 1;
  }
  return move;
}

}  // namespace

std::vector<BotMove> BotMove::AllOf(const AbilityLaunchTable& table, ReflectedAIAbilityDataRegistry& registry) {
  std::vector<BotMove> moves;
  for (const AbilityLaunchEntry& entry : table.m_LaunchEntries) {
    const bool isPressed =
        entry.m_Condition.m_ConditionType == ConditionType::Input && !entry.m_Condition.m_InputCondition.m_Not;
    if (entry.m_AIEnabled && entry.m_AbilityData && entry.m_Type == AbilityRequestType::Start && isPressed) {
      moves.push_back(DescribeMove(entry, registry));
    }
  }
  return moves;
}

bool BotMove::Suits(const Situation& situation) const {
  const auto isOpponentBetween = [&](float near, float far) {
    return situation.m_distance && *situation.m_distance >= near && *situation.m_distance <= far;
  };
  switch (Kind()) {
    case Type::Unset:
    case Type::GenericSprint: return false;  // sprinting is for travelling, not for fighting
    case Type::GenericBlock:
    case Type::GenericDodge: return situation.m_isThreatened;
    case Type::SWSH_RockWall:
      return isOpponentBetween(5, m_range) && situation.m_isOpponentRanged && situation.m_health < 0.6f;
    case Type::LS_FirePull: return isOpponentBetween(3.5f, m_range);
    case Type::LS_Teleport: return isOpponentBetween(5, m_range);
    case Type::ALCH_ShieldFlask: return isOpponentBetween(0, m_range) && situation.m_health < 0.9f;
    case Type::ALCH_HealFlask: return situation.m_health < 0.7f && !isOpponentBetween(0, 3);
    case Type::ALCH_AcidTrail: return isOpponentBetween(0, 4);
    default: break;
  }
  const bool windsUp = IsMelee() && Metadata().m_Activation == AbilityAIMetadata::ActivationMode::HoldAndRelease;
  return isOpponentBetween(0, m_range + (windsUp || IsFollowUp() ? 1.2f : 0));
}

}  // namespace Zanter::Server
