#include "shared/bots/data/ReflectedAIAbilityDataRegistry.h"

#include "shared/abilities/data/AbilityKindsData.h"
#include "shared/abilities/data/ProjectileData.h"

#include <algorithm>

namespace Zanter {
namespace {

/// Stores a value for the marker, unless there already is one.
template <class Marker> void Mark(auto& values, typename Marker::ValueType value) {
  values.try_emplace(typeid(Marker), value);
}

void PopulateDataInternal(auto& values, const BaseAbilityData& ability) {
  Mark<AIMetaData::HasCoolDownAttribute>(values, ability.m_HasCooldown);
  Mark<AIMetaData::CoolDownDurationAttribute>(values, ability.m_CoolDownDuration);
  if (const auto* ranged = dynamic_cast<const RangedAttackAbilityData*>(&ability)) {
    Mark<AIMetaData::ShotTypeAttribute>(values, ranged->m_ProjectileType);
    Mark<AIMetaData::ProjectileDataAttribute>(values, ranged->m_ProjectileData.Get());
    Mark<AIMetaData::ChargeLevelDataAttribute>(values, ranged->m_ChargeLevels);
  } else if (const auto* teleport = dynamic_cast<const TeleportAbilityData*>(&ability)) {
    Mark<AIMetaData::ProjectileDataAttribute>(values, teleport->m_ProjectileData.Get());
  }
}

void PopulateDataInternal(auto& values, const BaseProjectileData* projectile) {
  if (const auto* simple = dynamic_cast<const SimpleProjectileData*>(projectile)) {
    Mark<AIMetaData::ProjectileSpeedAttribute>(values, simple->m_Speed);
  } else if (const auto* boomerang = dynamic_cast<const BoomerangProjectileData*>(projectile)) {
    Mark<AIMetaData::ProjectileSpeedAttribute>(values, boomerang->m_AttackSpeed);
  }
}

}  // namespace

void ReflectedAIAbilityDataRegistry::PopulateReflectedData(const BaseAbilityData& ability) {
  const auto [entry, isNew] = m_ReflectedAbilityData.try_emplace(&ability);
  if (!isNew) return;
  Values& values = entry->second;
  PopulateDataInternal(values, ability);

  const BaseProjectileData* projectile = nullptr;
  TryGetReflectedData<AIMetaData::ProjectileDataAttribute>(ability, projectile);
  PopulateDataInternal(values, projectile);

  std::span<const RangedAttackChargeLevelData> levels;
  TryGetReflectedData<AIMetaData::ChargeLevelDataAttribute>(ability, levels);
  const auto level = std::ranges::find_if(levels, [](const auto& each) { return bool(each.m_ProjectileData); });
  if (level != levels.end()) PopulateDataInternal(values, level->m_ProjectileData.Get());
}

const std::any* ReflectedAIAbilityDataRegistry::Find(const BaseAbilityData& ability, std::type_index marker) const {
  const auto values = m_ReflectedAbilityData.find(&ability);
  if (values == m_ReflectedAbilityData.end()) return nullptr;
  const auto value = values->second.find(marker);
  return value == values->second.end() ? nullptr : &value->second;
}

}  // namespace Zanter
