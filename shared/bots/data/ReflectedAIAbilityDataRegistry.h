#pragma once
#include "shared/abilities/data/AttackAbilityData.h"

#include <any>
#include <typeindex>
#include <unordered_map>

namespace Zanter {

/// The facts that bots ask of an ability's data, whatever its class. Each marker names the type of its value.
namespace AIMetaData {

template <class T> struct AbstractAIMetaDataAttribute { using ValueType = T; };
struct ProjectileDataAttribute : AbstractAIMetaDataAttribute<const BaseProjectileData*> {};
struct ShotTypeAttribute : AbstractAIMetaDataAttribute<RangedAttackAbilityData::ShotType> {};
struct HasCoolDownAttribute : AbstractAIMetaDataAttribute<bool> {};
struct CoolDownDurationAttribute : AbstractAIMetaDataAttribute<float> {};
struct ChargeLevelDataAttribute : AbstractAIMetaDataAttribute<std::span<const RangedAttackChargeLevelData>> {};
struct ProjectileSpeedAttribute : AbstractAIMetaDataAttribute<float> {};

}  // namespace AIMetaData

/// Reads these facts once for each ability, and keeps them. The data outlives it.
class ReflectedAIAbilityDataRegistry {
public:
  static constexpr size_t ReflectedAbilityDataInitialSize = 32;

  ReflectedAIAbilityDataRegistry() { m_ReflectedAbilityData.reserve(ReflectedAbilityDataInitialSize); }

  /// An ability that is known stays as it is. The speed is that of its own projectile, else that of the first charge
  /// level that has one.
  void PopulateReflectedData(const BaseAbilityData& ability);

  /// False, and the type's default, when the ability isn't known or has no such fact.
  template <class Marker>
  bool TryGetReflectedData(const BaseAbilityData& ability, typename Marker::ValueType& value) const {
    const std::any* found = Find(ability, typeid(Marker));
    value = found ? std::any_cast<typename Marker::ValueType>(*found) : typename Marker::ValueType{};
    return found;
  }

private:
  using Values = std::unordered_map<std::type_index, std::any>;  // by marker

  const std::any* Find(const BaseAbilityData& ability, std::type_index marker) const;

  std::unordered_map<const BaseAbilityData*, Values> m_ReflectedAbilityData;
};

}  // namespace Zanter
