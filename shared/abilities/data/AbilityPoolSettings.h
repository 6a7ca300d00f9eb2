#pragma once
#include "base/pools/PoolSize.h"
#include "engine/content/Asset.h"
#include "engine/type/Enum.h"
#include "shared/abilities/data/AbilityPoolID.h"

#include <array>
#include <span>
#include <vector>

namespace Zanter {
using namespace Engine;

class PawnSettings;

constexpr size_t AbilityPoolCount = CountOf<AbilityPoolID>;

struct AbilityPoolDefinition {
  AbilityPoolID m_AbilityType = AbilityPoolID::Invalid;
  PoolSize m_PoolSize;

  void InvalidateAbilityType() { m_AbilityType = AbilityPoolID::Invalid; }
  static void Describe(Schema<AbilityPoolDefinition>& schema);
};

/// The number of abilities of each kind that one skater can run at the same time.
class AbilityPoolSettings : public Asset {
public:
  std::vector<AbilityPoolDefinition> m_AbilityPoolDefinitions;
  static void Describe(Schema<AbilityPoolSettings>& schema);
};

/// The number of state records of each kind that a match needs for ability requests, independently of the number of
/// players.
class AbilityStatePoolSettings : public Asset {
public:
  PoolSize m_SimpleAttack, m_Toggle, m_HitReaction, m_Basic, m_Sprint, m_RangedAttack, m_Resource, m_Teleport, m_Death;

  /// The id must be that of a kind with a pool.
  const PoolSize& operator[](AbilityPoolID id) const;
  static void Describe(Schema<AbilityStatePoolSettings>& schema);
};

/// The total pool sizes for all skaters of a match.
class RuntimeAbilityPoolSettings {
public:
  /// Adds up the sizes for the settings of all pawns. If settings without pool sizes are found, the remaining ones are
  /// ignored.
  explicit RuntimeAbilityPoolSettings(std::span<const PawnSettings* const> pawns);
  const PoolSize& GetRuntimePoolSizeForType(AbilityPoolID id) const { return m_RuntimePoolSizes.at(size_t(id)); }

private:
  std::array<PoolSize, AbilityPoolCount> m_RuntimePoolSizes;
};

}  // namespace Zanter
