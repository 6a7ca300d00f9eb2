#pragma once
#include "client/game/input/brain/BrainServiceBase.h"
#include "shared/abilities/system/AbilityLaunchTable.h"
#include "shared/bots/navigation/AINavigationQuery.h"

// The services of a bot's brain, except for its view. No brain in this client has them, because servers control the
// bots. A program that controls bots with behaviour trees would have to implement their passes.
namespace Zanter {

class AINavigationSettings;
class AISettings;
class NavMeshAgentWrapper;

template <BrainServiceID Id, BrainServiceUpdateType UpdateType> class AIBrainService : public BrainServiceBase {
public:
  BrainServiceID GetServiceID() const final { return Id; }
  BrainServiceUpdateType GetUpdateType() const final { return UpdateType; }
};

class BrainServiceAIAbility : public AIBrainService<BrainServiceID::AIAbility, BrainServiceUpdateType::None> {};
class BrainServiceAIAwareness : public AIBrainService<BrainServiceID::AIAwareness, BrainServiceUpdateType::Update> {};
class BrainServiceAIBehavior : public AIBrainService<BrainServiceID::AIBehavior, BrainServiceUpdateType::Update> {};

/// Moves a bot to its destination. A pause stops its agent immediately.
class BrainServiceAINavigation : public AIBrainService<BrainServiceID::AINavigation, BrainServiceUpdateType::Update> {
public:
  using Speed = AINavigationQuery::Speed;
  enum class NavStatus : int32_t { None, WaitingForPathfind, FollowingPath, DestinationReached, Error };

  static constexpr float DiscrepancyCheckRate = 4, MinSprintInputMagnitude = 0.85f;

  NavStatus CurrentNavStatus() const { return m_CurrentNavStatus; }

protected:
  void OnShutdown() override;
  void OnPause() override;
  void OnResume() override;

  Ref<AISettings> m_AISettings;
  Ref<AINavigationSettings> m_NavSettings;
  NavStatus m_CurrentNavStatus = NavStatus::None;
  AINavigationQuery m_PendingRequest, m_ActiveRequest;
  float m_MaxDiscrepancySqrDistance = 0, m_DiscrepancyTimer = 0;  // distance between the pawn and its agent
  bool m_IsDirectInputDriven = false;                             // moves by m_DirectInput and not along a path
  Vec2 m_DirectInput;
  float m_InverseMaxAgentSpeed = 0;
  AbilityLaunchEntryRequest m_SprintAbilityRequest;
  bool m_IsSprintActive = false;

private:
  NavMeshAgentWrapper& Agent() const;
};

/// For tests: moves towards a point, and attacks every few seconds.
class BrainServiceMonkeyBehavior final
    : public AIBrainService<BrainServiceID::MonkeyBehavior, BrainServiceUpdateType::PreUpdate> {
public:
  static constexpr float m_AttackInterval = 2.5f;  // seconds

  Vec3 m_DestinationPosition;

  void PreUpdate(const BrainServiceContext& context) override;

private:
  float m_TimeSinceLastAttack = 0;
};

}  // namespace Zanter
