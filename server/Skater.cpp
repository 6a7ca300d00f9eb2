#include "server/Skater.h"

#include "engine/physics/CharacterController.h"
#include "shared/abilities/system/BaseAbility.h"
#include "shared/input/BrainSettings.h"
#include "shared/pawn/data/PawnUtils.h"
#include "shared/pawn/movement/AppliedMovementSystemHandler.h"

#include <algorithm>

namespace Zanter::Server {

Skater::Skater(ISimulationWorld& world, Node& body, SpawnInfoMessageData& record, const PawnDescriptor& descriptor,
               size_t index)
    : m_spawn(body.WorldPose()),
      m_record(record),
      m_index(index),
      m_pawn(std::make_unique<PawnProto>(world, body, record, descriptor,
                                         std::make_unique<AppliedMovementSystemHandler>())),
      m_launchTable(m_pawn->Settings().m_AbilityLaunchTable.Get()) {
  m_pawn->ProtoBB().m_IsLocalPlayer = true;  // because it is simulated here
  if (record.m_startSuspended) m_pawn->OnSuspend();
  m_history.fill(record.m_position);
  const Ref<BrainSettings>& brain = world.Tables().m_GlobalConfigs->m_BrainSettings;
  if (!m_launchTable && brain) m_launchTable = brain->m_DefaultAbilityLaunchTable.Get();
}

CollisionLayer Skater::Layer() const {
  if (m_pawn->IsSuspended()) return CollisionLayer::Ghost;
  return m_pawn->IsDead() ? CollisionLayer::Death : m_pawn->Context().m_PhysicPhaseData->m_DesiredCollisionLayer;
}

void Skater::Command(const ControlInputClass& command) {
  m_pawn->m_ControlInput = command;
  Vec3& eyes = m_pawn->m_ControlInput.m_CameraOffset;
  const Vec3 aside = ClampLength(Vec3{eyes.x, 0, eyes.z}, m_pawn->CharacterController().Radius() / 2);
  const float height = m_pawn->Height();
  eyes = aside + Vec3::Up * (eyes == Vec3::Zero ? EyeHeight : Clamp(eyes.y, height / 2, height));
}

void Skater::Tick(const GameTime& time, bool isMovementAllowed) {
  static_cast<AppliedMovementSystemHandler&>(m_pawn->MovementSystemHandler())
      .AllowMovement(isMovementAllowed && !m_isRooted);
  if (!m_pawn->IsSuspended()) m_pawn->OnCommandTickInterface(time);
  NotePose();
}

void Skater::Push(Vec3 displacement) {
  m_pawn->CharacterController().Move(displacement);
  NotePose();
}

void Skater::Teleport(Vec3 position, std::optional<Quat> rotation) {
  m_pawn->MovementSystemHandler().RequestTeleport(
      position, rotation.value_or(Quat()), rotation ? TeleportType::PositionAndRotation : TeleportType::Position);
}

void Skater::NotePose() {
  m_record.m_position = m_pawn->GetNode().Position();
  m_record.m_rotation = m_pawn->GetNode().Rotation();
  m_history[size_t(Now()) % m_history.size()] = m_record.m_position;
}

Ray Skater::Sight() const {
  const ControlInputClass& command = m_pawn->m_ControlInput;
  const Vec3 view = command.m_CameraForward.Normalized();
  return {Position() + m_record.m_rotation * command.m_CameraOffset,
          view == Vec3::Zero ? m_record.m_rotation * Vec3::Forward : view};
}

int32_t Skater::SeenTick() const {
  // A client shows a state between its two newest snapshots, and acknowledges the newer one.
  constexpr int32_t renderDelay = 2;
  const int32_t seen = m_pawn->m_ControlInput.m_AckknowledgedServerTick;
  return seen < 0 ? Now() : std::clamp(seen - renderDelay, Now() - MaxRewind, Now());
}

int32_t Skater::AcknowledgedTick() const {
  const int32_t newest = Now() - 1, acknowledged = m_pawn->m_ControlInput.m_AckknowledgedServerTick;
  return acknowledged < 0 ? newest : std::clamp(acknowledged, newest - SkaterHistory::MaxDelay, newest);
}

void Skater::AddFeedback(const ContactParameters& contact, bool isBlocked, uint32_t instigator) {
  Feedback& added = m_feedback[m_feedbackCount % m_feedback.size()];
  added.m_endTick = m_pawn->World().CommandTime().GetFutureTick(0.5f);
  added.m_request.m_RequestSource = FeedbackRequest::Source::Contact;
  added.m_request.SetupForContact(contact, isBlocked);
  // There is no identifier for blocked explosions. That of explosions would show a hit.
  FeedbackTableIdentifier& shown = added.m_request.m_FeedbackTableIdentifier;
  if (isBlocked && shown == FeedbackTableIdentifier::AoEContact) shown = FeedbackTableIdentifier::BlockedRangedContact;
  added.m_request.SetInstigator(instigator);
  added.m_request.m_UniqueID = uint8_t(FirstFeedbackId - m_feedbackCount++ % (FirstFeedbackId - LastFeedbackId + 1));
}

void Skater::FillFeedback(ProtoStateMessageData& state) const {
  state.m_ActiveFeedbackRequests = 0;
  for (const Feedback& feedback : m_feedback) {
    if (Now() < feedback.m_endTick)
      state.m_FeedbackRequests[size_t(state.m_ActiveFeedbackRequests++)] = feedback.m_request;
  }
  const auto add = [&](FeedbackRequest::Source source, FeedbackRequestType type, FeedbackTableIdentifier feedback,
                       uint8_t id) {
    FeedbackRequest& added = state.m_FeedbackRequests[size_t(state.m_ActiveFeedbackRequests++)] = {};
    added.Setup(source, type, feedback, id, nullptr);
  };
  // Other players only see the ability that animates the skater. But a guard can be raised during a throw, and lasts
  // longer than its gesture. The healing of a pickup has no animation.
  const BaseAbility* const seen = Abilities().AnimatingAbility();
  Abilities().ForEachActiveAbility([&](const BaseAbility& ability) {
    const PhaseDataContainer& phases = ability.GetCurrentPhaseDataContainer();
    const bool isParallel = ability.GetAbilityRunType() == RunType::Parallel;
    if (&ability == seen || !isParallel || phases.m_FeedbackPhaseData.empty()) return;
    const FeedbackTableIdentifier effect = phases.m_FeedbackPhaseData[0].m_FeedbackIdentifier;
    if (ability.IsDefensePhaseOverriden()) {
      add(FeedbackRequest::Source::Ability, FeedbackRequestType::VFX, effect, GuardFeedbackId);
    } else if (!phases.HasAnimationData()) {
      add(FeedbackRequest::Source::Ability, FeedbackRequestType::All, effect, HealingFeedbackId);
    }
  });
  // Poison isn't one of the skater's own abilities, so clients are informed of it here.
  if (m_pawn->HasAllTags(AbilityTags::Poison) && !m_pawn->IsDead()) {
    add(FeedbackRequest::Source::AbilityReplication, FeedbackRequestType::All,
        FeedbackTableIdentifier::StatusChange_Poison, PoisonFeedbackId);
  }
}

}  // namespace Zanter::Server
