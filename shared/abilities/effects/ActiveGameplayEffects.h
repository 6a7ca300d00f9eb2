#pragma once
#include "base/pools/IndexedObjectPool.h"
#include "shared/abilities/effects/GameplayEffect.h"
#include "shared/netcode/messages/pawn/UnreplicatedPawnState.h"

namespace Zanter {

/// The gameplay effects of one pawn: requested ones and active ones. The pawn's AbilitySystemHandler owns this object
/// and does the locking.
class ActiveGameplayEffects {
public:
  static constexpr int MaxGameplayEffectCount = 20;

  ActiveGameplayEffects(PawnProto& owner, GameplayAttributes& attributes);

  /// Returns an empty request, which the caller fills before the next tick.
  GameplayEffectRequest& CreateRequest();
  /// Activates all requested effects. Returns the tags of the new effects.
  AbilityTags ProcessPendingRequests();
  // These save and restore the effects requested since the last tick. Effects that don't fit into the record are left
  // out.
  void SavePending(UnreplicatedPawnState::Effects& record);
  void RestorePending(const UnreplicatedPawnState::Effects& record);
  /// Updates the active effects, and returns the tags of those that were active before the update.
  AbilityTags Update(float deltaTime);

  /// Applies a one-shot effect immediately, or activates a periodic one.
  void Apply(const GameplayEffectRuntimeData& effect, PawnProto* instigator);
  /// Ends all active effects and discards the pending requests.
  void Clear();
  size_t Count() const { return m_ActiveGameplayEffectIndexes.size(); }

private:
  GameplayEffect& Activate(const GameplayEffectRuntimeData& effect, PawnProto* instigator);
  void DropPendingRequests();

  PawnProto& m_Owner;
  GameplayAttributes& m_Attributes;
  IndexedObjectPool<GameplayEffect> m_ActiveGameplayEffectPool;
  IndexedObjectPool<GameplayEffectRequest> m_GameplayEffectRequestPool;
  // Ids in these pools, oldest first.
  std::vector<int32_t> m_ActiveGameplayEffectIndexes, m_PendingGameplayEffecRequestIndexes;
};

}  // namespace Zanter
