#pragma once
#include "shared/abilities/data/AttackAbilityData.h"

#include <any>
#include <typeindex>
#include <unordered_map>

namespace Zanter {

/// Properties that bots read from an ability's data, independently of its class. Each marker type defines the type of
/// its value.
namespace AIMetaData {

template <class T> struct AbstractAIMetaDataAttribute { using ValueType = T; };
struct ProjectileDataAttribute : AbstractAIMetaDataAttribute<const BaseProjectileData*> {};
struct ShotTypeAttribute : AbstractAIMetaDataAttribute<RangedAttackAbilityData::ShotType> {};
struct HasCoolDownAttribute : AbstractAIMetaDataAttribute<bool> {};
struct CoolDownDurationAttribute : AbstractAIMetaDataAttribute<float> {};
struct ChargeLevelDataAttribute : AbstractAIMetaDataAttribute<std::span<const RangedAttackChargeLevelData>> {};
struct ProjectileSpeedAttribute : AbstractAIMetaDataAttribute<float> {};

}  // namespace AIMetaData

/// Caches these properties for each ability. The ability data must outlive this object.
class ReflectedAIAbilityDataRegistry {
public:
  static constexpr size_t ReflectedAbilityDataInitialSize = 32;

  ReflectedAIAbilityDataRegistry() { m_ReflectedAbilityData.reserve(ReflectedAbilityDataInitialSize); }

  /// Does nothing if the ability is already cached. The projectile speed is that of the ability's own projectile, or
  /// else that of the first charge level with a projectile.
  void PopulateReflectedData(const BaseAbilityData& ability);

  /// Returns false and sets a default value if the ability isn't cached or doesn't have this property.
  template <class Marker>
  bool TryGetReflectedData(const BaseAbilityData& ability, typename Marker::ValueType& value) const {
    const std::any* found = Find(ability, typeid(Marker));
    value = found ? std::any_cast<typename Marker::ValueType>(*found) : typename Marker::ValueType{};
    return found;
  }

private:
  using Values = std::unordered_map<std::type_index, std::any>;  // indexed by the marker type

  const std::any* Find(const BaseAbilityData& ability, std::type_index marker) const;

  std::unordered_map<const BaseAbilityData*, Values> m_ReflectedAbilityData;
};

}  // namespace Zanter
