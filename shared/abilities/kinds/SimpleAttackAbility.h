#pragma once
#include "shared/abilities/data/AttackAbilityData.h"
#include "shared/abilities/system/BaseAbility.h"
#include "shared/netcode/messages/pawn/AbilityStateMessages.h"

namespace Zanter {

struct SwipeExtent;

/// A swing: Init, (Startup, Loop until an input,) Detect, Done. Combos aren't coded here: a swing raises the tag of a
/// chain window, and the launch table starts the next one while that is up.
class SimpleAttackAbility final : public Ability<SimpleAttackAbilityData, SimpleAttackAbilityStateMessageData> {
public:
  using State = SimpleAttackState;

  /// Places the hand's weapon collider on the swipe's line, and lets a server look for hits.
  void UpdateCollisionPhase(PawnContext& context, WeaponAnchors anchor) override;
  std::string GetDebugDescription() const override;

  /// Among the attacks of its owner: each hits a pawn once.
  uint32_t AttackId() const { return m_AbilityState.m_AttackId; }
  /// The weapon collider that is nearest to a ratio of the phase, from 0 to 1.
  static int32_t GetIndexFromRatio(const CollisionPhaseData& phase, float ratio);

private:
  const PhaseDataContainer& GetDefaultPhaseDataContainer() const override;
  void OnInitialize(const BaseAbilityData& data) override;
  void OnStart() override;
  AbilityStatus OnUpdate(float deltaTime) override;

  State NextState();
  void EnterState(State state);
  void PlaceWeaponCollider(Node& collider, const SwipeExtent& swipe, float ratio) const;
};

}  // namespace Zanter
