#pragma once
#include "engine/object/Node.h"
#include "shared/abilities/data/AttackAbilityData.h"
#include "shared/abilities/system/BaseAbility.h"
#include "shared/netcode/messages/pawn/AbilityStateMessages.h"

namespace Zanter {

struct SwipeExtent;

/// A swing of a melee weapon. States: Init, then for some attacks Startup and Loop (until an input), then Detect, Done.
/// Combos aren't coded here: a swing sets the tag of a chain window, and the launch table starts the next swing while
/// that tag is set.
class SimpleAttackAbility final : public Ability<SimpleAttackAbilityData, SimpleAttackAbilityStateMessageData> {
public:
  using State = SimpleAttackState;

  /// Places the collider of the hand's weapon on the line of the swipe, and lets a server look for hits.
  void UpdateCollisionPhase(PawnContext& context, WeaponAnchors anchor) override;
  std::string GetDebugDescription() const override;

  /// Number of this attack among all attacks of its owner. It ensures that an attack hits each pawn only once.
  uint32_t AttackId() const { return m_AbilityState.m_AttackId; }
  /// Index of the weapon collider nearest to `ratio`, the part of the phase that has passed, from 0 to 1.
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
