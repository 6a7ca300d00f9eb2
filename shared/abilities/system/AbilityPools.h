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

/// Owns all abilities of a match and the state records that requests use. All are created when the match begins. A
/// caller that requests an object borrows it until it returns the handle.
class AbilityPoolManager {
public:
  AbilityPoolManager();
  ~AbilityPoolManager();

  /// `pawns` are the settings of every pawn in the match.
  void InitializePools(const AbilityStatePoolSettings* stateSizes, std::span<const PawnSettings* const> pawns);
  void DestroyPools();
  bool HasPools() const { return !m_AbilityPoolHolders.empty(); }

  /// Returns an invalid handle, sets `ability` to null and logs an error if there is no pool for `id`.
  AbilityHandle RequestAbility(AbilityPoolID id, BaseAbility*& ability);
  /// These return null if the handle is invalid. The first one also logs a warning.
  BaseAbility* GetAbility(AbilityHandle handle) const { return GetAbility(handle, true); }
  BaseAbility* TryGetAbility(AbilityHandle handle) const { return GetAbility(handle, false); }
  void ReturnAbilityToPool(AbilityHandle handle);

  AbilityHandle RequestAbilityState(AbilityPoolID id, BaseAbilityStateMessageData*& state);
  void ReturnAbilityStateToPool(AbilityHandle handle);

  /// Returns the next number of a run of an ability. Numbers are unique over all pawns of the match.
  int32_t NextAbilityId() { return m_NextAbilityId++; }

private:
  BaseAbility* GetAbility(AbilityHandle handle, bool warn) const;
  /// Returns null and logs `error` if there is no pool for `id`.
  IAbilityPoolHolder* FindHolder(AbilityPoolID id, std::string_view error) const;

  std::vector<std::unique_ptr<IAbilityPoolHolder>> m_AbilityPoolHolders;  // the index is an AbilityPoolID
  int32_t m_NextAbilityId = 0;
};

/// Owns the parameters of abilities, which are borrowed and returned like the abilities themselves. Only hit reactions,
/// simple attacks and basic abilities have parameters.
class AbilityParametersPoolManager {
public:
  AbilityParametersPoolManager();
  ~AbilityParametersPoolManager();

  void InitializePools(std::span<const PawnSettings* const> pawns);
  void DestroyPools();

  /// Takes the pool id of the ability. Returns an invalid handle, and sets `parameters` to null, for kinds that have
  /// none.
  AbilityHandle RequestAbilityParameters(AbilityPoolID id, AbilityParameters*& parameters);
  AbilityParameters* GetAbilityParameters(AbilityHandle handle) const;
  void ReturnToPool(AbilityHandle handle);

private:
  /// Calls `use` with the pool for that kind of ability, if there is one.
  template <class Use> void WithPoolOf(AbilityPoolID id, Use use) const;

  std::unique_ptr<IndexedObjectPool<HitReactionAbilityParameters>> m_HitReactionAbilityParametersPool;
  std::unique_ptr<IndexedObjectPool<AbilityParameters>> m_AbilityParametersPool;
};

}  // namespace Zanter
