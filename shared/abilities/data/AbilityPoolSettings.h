#pragma once
#include "base/pools/PoolSize.h"
#include "engine/content/Asset.h"
#include "shared/abilities/data/AbilityPoolID.h"

#include <array>
#include <span>
#include <vector>

namespace Zanter {
using namespace Engine;

class PawnSettings;

constexpr size_t AbilityPoolCount = size_t(AbilityPoolID::Death) + 1;

struct AbilityPoolDefinition {
  AbilityPoolID m_AbilityType = AbilityPoolID::Invalid;
  PoolSize m_PoolSize;

  void InvalidateAbilityType() { m_AbilityType = AbilityPoolID::Invalid; }
  static void Describe(Schema<AbilityPoolDefinition>& schema);
};

/// How many abilities of each kind one skater may run at once.
class AbilityPoolSettings : public Asset {
public:
  std::vector<AbilityPoolDefinition> m_AbilityPoolDefinitions;
  static void Describe(Schema<AbilityPoolSettings>& schema);
};

/// How many state records of each kind a match keeps for requests, however many play.
class AbilityStatePoolSettings : public Asset {
public:
  PoolSize m_SimpleAttack, m_Toggle, m_HitReaction, m_Basic, m_Sprint, m_RangedAttack, m_Resource, m_Teleport, m_Death;

  /// The id is that of a pooled kind.
  const PoolSize& operator[](AbilityPoolID id) const;
  static void Describe(Schema<AbilityStatePoolSettings>& schema);
};

/// What all skaters of a match need together.
class RuntimeAbilityPoolSettings {
public:
  /// With the settings of each pawn. One without pool settings ends the count for all after it.
  explicit RuntimeAbilityPoolSettings(std::span<const PawnSettings* const> pawns);
  const PoolSize& GetRuntimePoolSizeForType(AbilityPoolID id) const { return m_RuntimePoolSizes.at(size_t(id)); }

private:
  std::array<PoolSize, AbilityPoolCount> m_RuntimePoolSizes;
};

}  // namespace Zanter
