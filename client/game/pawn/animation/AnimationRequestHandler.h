#pragma once
#include "client/game/pawn/animation/PlayableActionController.h"
#include "engine/math/Vec3.h"
#include "shared/pawn/core/BaseHandler.h"

#include <array>
#include <span>

namespace Zanter {

class AnimationSettings;
class BaseAbility;

/// Lets a skater's body move as the skater does, and play what his abilities ask for. The requests are collected anew
/// in each frame, so a rollback or a word of the server shows at once. Clients add it to every pawn.
class AnimationRequestHandler final : public BaseHandler {
public:
  /// None on a server.
  static AnimationRequestHandler* Of(const PawnProto& pawn);

  HandlerID GetHandlerID() const override { return HandlerID::Animation; }
  HandlerUpdateType GetUpdateType() const override { return HandlerUpdateType::Update | HandlerUpdateType::LateUpdate; }
  void OnUpdate(float deltaTime, PawnContext& context) override;
  void OnLateUpdate(float deltaTime) override;
  void LoadProtoState(const ProtoStateMessageData& state, int32_t serverTick) override;
  using BaseHandler::LoadProtoState;

  /// The skater shows another body. What is still asked for begins anew on that.
  void OnAnimatorChanged();
  /// By priority.
  std::span<const PlayableActionController> PlayableActionControllers() const { return m_PlayableActionControllers; }

private:
  static constexpr size_t PriorityCount = size_t(ControllerPriority::Count);

  void OnInitialize(PawnProto& owner) override;
  void UpdateMovementBlend(Animator& animator, float deltaTime);
  void UpdateHitDirection(Animator& animator, const PawnContext& context) const;

  void CollectRequests();
  // Both are true when an action was taken.
  bool Offer(const BaseAbility& ability);
  bool Offer(const AnimationPhaseData& phase, uint8_t loopTag, std::string_view owner);
  void SynchronizeControllers(Animator& animator, float deltaTime);

  /// Turns each bone of the spine by the part of the way from its parent's axis to a direction.
  void TurnSpine(Vec3 axis, Vec3 direction, float part) const;

  std::array<PlayableActionController, PriorityCount> m_PlayableActionControllers{
      PlayableActionController(ControllerPriority::Primary), PlayableActionController(ControllerPriority::Secondary),
      PlayableActionController(ControllerPriority::Tertiary)};
  std::array<PlayableActionData, PriorityCount> m_AbilityPlayableActions;  // this frame's requests

  Ref<AnimationSettings> m_AnimationSetting;
  Vec3 m_CurrentNormalizedVelocity, m_AnimationBlendVelocity;  // follows the movement, and how fast
  float m_CurrentSpeed = 0;                                    // from 0 to 1, as the server told it last
};

}  // namespace Zanter
