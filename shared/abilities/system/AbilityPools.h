#pragma once
#include "shared/abilities/system/AbilityStatus.h"

#include <memory>
#include <span>
#include <string_view>
#include <vector>

namespace Zanter {

class AbilityParameters;
class AbilityStatePoolSettings;
class BaseAbility;
class HitReactionAbilityParameters;
class IAbilityPoolHolder;
class PawnSettings;
struct BaseAbilityStateMessageData;
template <class T> class IndexedObjectPool;

/// Owns all abilities of a match, and the state records that requests borrow. They are made when the match begins; who
/// holds a handle has borrowed the object until it returns the handle.
class AbilityPoolManager {
public:
  AbilityPoolManager();
  ~AbilityPoolManager();

  /// With the settings of each pawn of the match.
  void InitializePools(const AbilityStatePoolSettings* stateSizes, std::span<const PawnSettings* const> pawns);
  void DestroyPools();
  bool HasPools() const { return !m_AbilityPoolHolders.empty(); }

  /// An invalid handle, none and an error for a kind that has no pool.
  AbilityHandle RequestAbility(AbilityPoolID id, BaseAbility*& ability);
  /// None for a handle that stands for nothing. The first form also warns.
  BaseAbility* GetAbility(AbilityHandle handle) const { return GetAbility(handle, true); }
  BaseAbility* TryGetAbility(AbilityHandle handle) const { return GetAbility(handle, false); }
  void ReturnAbilityToPool(AbilityHandle handle);

  AbilityHandle RequestAbilityState(AbilityPoolID id, BaseAbilityStateMessageData*& state);
  void ReturnAbilityStateToPool(AbilityHandle handle);

  /// Numbers the runs of abilities, over all pawns of the match.
  int32_t NextAbilityId() { return m_NextAbilityId++; }

private:
  BaseAbility* GetAbility(AbilityHandle handle, bool warn) const;
  /// None, and that error, when there is none for the id.
  IAbilityPoolHolder* FindHolder(AbilityPoolID id, std::string_view error) const;

  std::vector<std::unique_ptr<IAbilityPoolHolder>> m_AbilityPoolHolders;  // by AbilityPoolID
  int32_t m_NextAbilityId = 0;
};

/// The same for the parameters of abilities. Only hit reactions, swings and basic abilities take any.
class AbilityParametersPoolManager {
public:
  AbilityParametersPoolManager();
  ~AbilityParametersPoolManager();

  void InitializePools(std::span<const PawnSettings* const> pawns);
  void DestroyPools();

  /// By the pool id of the ability. An invalid handle and none for other kinds.
  AbilityHandle RequestAbilityParameters(AbilityPoolID id, AbilityParameters*& parameters);
  AbilityParameters* GetAbilityParameters(AbilityHandle handle) const;
  void ReturnToPool(AbilityHandle handle);

private:
  /// Calls `use` with the pool that serves the kind, if there is one.
  template <class Use> void WithPoolOf(AbilityPoolID id, Use use) const;

  std::unique_ptr<IndexedObjectPool<HitReactionAbilityParameters>> m_HitReactionAbilityParametersPool;
  std::unique_ptr<IndexedObjectPool<AbilityParameters>> m_AbilityParametersPool;
};

}  // namespace Zanter
