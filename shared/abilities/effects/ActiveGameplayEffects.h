#pragma once
#include "base/pools/IndexedObjectPool.h"
#include "shared/abilities/effects/GameplayEffect.h"
#include "shared/netcode/messages/pawn/UnsentPawnState.h"

namespace Zanter {

/// The gameplay effects of one pawn: those that were asked for, and those that live. Its ability system owns and locks
/// it.
class ActiveGameplayEffects {
public:
  static constexpr int MaxGameplayEffectCount = 20;

  ActiveGameplayEffects(PawnProto& owner, GameplayAttributes& attributes);

  /// An empty request, which the caller fills before the next tick.
  GameplayEffectRequest& CreateRequest();
  /// Activates all that was asked for. Returns the tags of the new effects.
  AbilityTags ProcessPendingRequests();
  // The effects that were asked for since the last tick. Those that don't fit into the record are left out.
  void SaveWaiting(UnsentPawnState::Effects& record);
  void RestoreWaiting(const UnsentPawnState::Effects& record);
  /// Returns the tags of the effects that were alive.
  AbilityTags Update(float deltaTime);

  /// Applies a one-shot effect at once; a periodic one begins to live.
  void Apply(const GameplayEffectRuntimeData& effect, PawnProto* instigator);
  /// Ends all effects, and drops those that wait.
  void Clear();
  size_t Count() const { return m_ActiveGameplayEffectIndexes.size(); }

private:
  GameplayEffect& Activate(const GameplayEffectRuntimeData& effect, PawnProto* instigator);
  void DropPendingRequests();

  PawnProto& m_Owner;
  GameplayAttributes& m_Attributes;
  IndexedObjectPool<GameplayEffect> m_ActiveGameplayEffectPool;
  IndexedObjectPool<GameplayEffectRequest> m_GameplayEffectRequestPool;
  // Ids in these pools, oldest first
  std::vector<int32_t> m_ActiveGameplayEffectIndexes, m_PendingGameplayEffecRequestIndexes;
};

}  // namespace Zanter
