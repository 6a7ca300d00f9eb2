#pragma once
#include "engine/animation/AnimationState.h"
#include "engine/math/Plane.h"
#include "engine/math/Vec2.h"
#include "engine/object/Node.h"
#include "shared/pawn/core/BaseHandler.h"

namespace Engine {
class Animator;
}

namespace Zanter {
using namespace Engine;

class AnimationSettings;
class IsAttackingStateMachineEvent;

/// Makes a melee attack follow the swipe that aimed it. The animator of every skater gets the angle of the swipe. For
/// the local player, the weapon arm is also bent into the plane of the swipe while the attack animation lasts.
///
/// Coordinates on the swipe pad go from -1 to 1. Angles are in degrees: down is 360, left 90, up 180, right 270. The
/// handler is initialized again whenever the skater shows another body.
class SwipeAttackPrecisionHandler final : public BaseHandler {
public:
  enum class AttackPrecsionState : int32_t { InActive, BlendIn, Active, BlendOut };
  static constexpr NameId HashSwipeUnitAngle = "SwipeUnitAngle", HashUseAttackRosace = "UseAttackRosace";

  /// Returns the handler of a pawn, or null on a server.
  static SwipeAttackPrecisionHandler* Of(const PawnProto& pawn);

  HandlerID GetHandlerID() const override { return HandlerID::SwipeAttackPrecision; }
  HandlerUpdateType GetUpdateType() const override { return HandlerUpdateType::Update | HandlerUpdateType::LateUpdate; }
  void OnDestroying() override { ResetCallback(); }
  void OnGiveControl() override { m_IsControlledLocally = true; }
  void OnUpdate(float deltaTime, PawnContext& context) override;
  void OnLateUpdate(float deltaTime) override;
  void LoadProtoState(const ProtoStateLocalMessageData& state, int32_t serverTick,
                      const PawnPredictionContext& prediction) override;
  void LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t serverTick) override;
  using BaseHandler::LoadProtoState;

  /// Starts to bend the arm for a swipe. Does nothing if this swipe is being applied already.
  void StartAttackPrecision(Vec2 firstPoint, Vec2 lastPoint);
  void Reset();

  AttackPrecsionState CurrentState() const { return m_CurrentState; }
  Vec2 FirstSwipePoint() const { return m_FirstSwipePoint; }
  Vec2 LastSwipePoint() const { return m_LastSwipePoint; }
  Vec2 SwipeStartPointFromServer() const { return m_SwipeStartPointFromServer; }
  Vec2 SwipeEndPointFromServer() const { return m_SwipeEndPointFromServer; }
  /// Direction for visual effects: the normal of the swipe's plane, or the direction of the thrust after a tap.
  Vec3 SwipeAttackDir() const { return m_SwipeAttackDir; }

  bool m_CanRun = true;
  /// Whether the animator has attack clips for all directions. Otherwise it only gets the slope of diagonal swipes.
  bool m_UseAttackAnimationRosace = true;

private:
  void OnInitialize(PawnProto& owner) override;
  void RegisterCallbacks();
  void ResetCallback();
  void OnAttackAnimationStart(Animator& animator, const AnimationState& state);
  void SetAnimationParameters() const;

  void FindSwipeExtent();
  void BlendIn(float deltaTime);
  void Hold(float deltaTime);
  void BlendOut(float deltaTime);
  /// Rotates the blade towards the direction of the strike. The weight goes from 0 to 1.
  void AimWeapon(float weight);
  void MoveForeArm() const;

  Ref<AnimationSettings> m_AnimationSettings;
  Ref<IsAttackingStateMachineEvent> m_IsAttackingEvents;  // the source of the events that it listens to
  bool m_IsControlledLocally = false;
  bool m_CanUseSwipeAttack = false;  // the animator has a parameter for the angle
  Ref<Node> m_RightAnchor, m_UpperChest;
  Quat m_InitialWeaponLocalRotation;
  Vec2 m_SwipeStartPointFromServer, m_SwipeEndPointFromServer;

  // The swipe
  Vec2 m_FirstSwipePoint, m_LastSwipePoint;
  float m_SwipeAngle = 0;
  bool m_IsDiagonalSwipe = false, m_TapAttack = false;
  bool m_HasSwipeExtent = false;  // if false, the arm isn't bent
  // Both ends of the swipe around the skater, in the local space of the skater's visual.
  Vec3 m_First3DSwipePointExtent, m_Last3DSwipePointExtent;

  // Bending the arm. Times are in seconds.
  AttackPrecsionState m_CurrentState = AttackPrecsionState::InActive;
  float m_AttackAnimationDuration = 0, m_AttackAnimationTime = 0;
  float m_BlendTime = 0, m_BlendOutDuration = 0;
  Plane m_SwipeAttackPlane;
  Vec3 m_SwipeAttackDir;
  Vec3 m_WeaponDistanceToAttackPlane;  // distance by which the forearm is moved
  Quat m_WeaponDeltaLocalRotation;     // rotation of the anchor while it returns
};

}  // namespace Zanter
