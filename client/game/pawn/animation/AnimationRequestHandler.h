#pragma once
#include "client/game/pawn/animation/PlayableActionController.h"
#include "engine/math/Vec3.h"
#include "shared/pawn/core/BaseHandler.h"

#include <array>
#include <span>

namespace Zanter {

class AnimationSettings;
class BaseAbility;

/// Animates a skater's body according to the skater's movement and abilities. It collects the requested animations
/// again in each frame, so a rollback or an update from the server is visible immediately. Clients add it to every
/// pawn.
class AnimationRequestHandler final : public BaseHandler {
public:
  /// Returns the handler of a pawn, or null on a server.
  static AnimationRequestHandler* Of(const PawnProto& pawn);

  HandlerID GetHandlerID() const override { return HandlerID::Animation; }
  HandlerUpdateType GetUpdateType() const override { return HandlerUpdateType::Update | HandlerUpdateType::LateUpdate; }
  void OnUpdate(float deltaTime, PawnContext& context) override;
  void OnLateUpdate(float deltaTime) override;
  void LoadProtoState(const ProtoStateMessageData& state, int32_t serverTick) override;
  using BaseHandler::LoadProtoState;

  /// Called when the skater shows another body. Animations that are still requested start again on it.
  void OnAnimatorChanged();
  /// The controllers that play the animations, sorted by priority.
  std::span<const PlayableActionController> PlayableActionControllers() const { return m_PlayableActionControllers; }

private:
  static constexpr size_t PriorityCount = size_t(ControllerPriority::Count);

  void OnInitialize(PawnProto& owner) override;
  void UpdateMovementBlend(Animator& animator, float deltaTime);
  void UpdateHitDirection(Animator& animator, const PawnContext& context) const;

  void CollectRequests();
  // These request the animations of an ability or a phase. They return true if there was at least one. `request`
  // contains the tags that distinguish it from an earlier request for the same animation. `owner` is only named in
  // error messages.
  bool Request(const BaseAbility& ability);
  bool Request(const AnimationPhaseData& phase, PlayableActionData request, std::string_view owner);
  void SynchronizeControllers(Animator& animator, float deltaTime);
  /// Lets a skater who died before the player joined lie on the ground, instead of falling again.
  void SkipFall(Animator& animator, const PlayableActionData& death) const;

  /// Bends the spine towards a direction. `part` is the fraction that each bone contributes to the rotation from
  /// `axis`, which is an axis of the bone's parent, to `direction`. For this, the skeleton's hips and spine bones must
  /// have the z axis pointing forwards and the y axis pointing up.
  void TurnSpine(Vec3 axis, Vec3 direction, float part) const;

  std::array<PlayableActionController, PriorityCount> m_PlayableActionControllers{
      PlayableActionController(ControllerPriority::Primary), PlayableActionController(ControllerPriority::Secondary),
      PlayableActionController(ControllerPriority::Tertiary)};
  std::array<PlayableActionData, PriorityCount> m_AbilityPlayableActions;  // the requests of this frame

  Ref<AnimationSettings> m_AnimationSetting;
  Vec3 m_CurrentNormalizedVelocity, m_AnimationBlendVelocity;  // the smoothed velocity, and how fast it changes
  float m_CurrentSpeed = 0;                                    // from the server: 0 at rest, 1 in level motion
};

}  // namespace Zanter
