// Implements how the entries of each kind of feedback table start and stop.
#include "base/events/GameplayEvents.h"
#include "base/logging/Logs.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "client/game/audio/presets/PlayerAudioManager.h"
#include "client/game/pawn/animation/AnimationEventCommandPreset.h"
#include "client/game/vfx/effects/CollisionSurfaces.h"
#include "client/game/vfx/effects/PlayerVFXManager.h"
#include "client/game/vfx/effects/ZanterFXBaseSequence.h"
#include "client/game/vfx/feedback/DamageAwarenessHandler.h"
#include "client/game/vfx/feedback/FeedbackRequestHandler.h"
#include "client/game/vfx/feedback/FeedbackTables.h"
#include "client/game/vfx/feedback/SoundFeedbackTable.h"
#include "client/game/vfx/feedback/StatusEffectHandler.h"
#include "engine/animation/Animator.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {
namespace {

constexpr int SoundFadeMs = 100;
constexpr std::string_view NoPreset = "FeedbackSelector - Invalid VFX Feedback Table Entry, no VFX PReset found";

// Starts whichever of the three kinds of preset this is, and stores in `playing` what Stop needs
// to end it. A preset of another type starts nothing. For effects and sequences the play number is
// stored as well, because both can be reused before Stop is called.
void StartEffect(AnimationEventPresetBase& preset, Node* referential, const ProtoBlackboard& blackboard,
                 PlayingRequest& playing) {
  Animator* animator = blackboard.m_AnimController.Get();
  if (auto* commands = dynamic_cast<AnimationEventCommandPreset*>(&preset)) {
    playing.CommandPreset = commands->GetCommandPreset(blackboard.m_PawnProto);
    if (playing.CommandPreset) playing.CommandPreset->DoActions();
  } else if (const auto* effect = dynamic_cast<const AnimationEventVFXPreset*>(&preset)) {
    playing.FXBase = blackboard.m_PlayerVFXManager->Play(*effect, referential, animator);
    if (playing.FXBase) playing.PlayNumber = playing.FXBase->PlayNumber();
  } else if (const auto* sequence = dynamic_cast<const AnimationEventVFXSequencePreset*>(&preset)) {
    playing.FXBaseSequence = blackboard.m_PlayerVFXManager->PlaySequence(*sequence, referential, animator);
    if (playing.FXBaseSequence) playing.PlayNumber = playing.FXBaseSequence->PlayNumber();
  }
}

/// Returns whether the HUD shows the direction of the attacker, which it does for all contacts except a blocked shot.
bool ShowsAttacker(FeedbackTableIdentifier identifier) {
  using enum FeedbackTableIdentifier;
  // Relies on the order of the enum, so a value inserted between these two also counts as a
  // contact that shows the attacker.
  return identifier >= BlockedSimpleAttackContact && identifier <= AoEContact && identifier != BlockedRangedContact;
}

/// Makes a hit sound like the attacker's weapon, by applying the sound switches of the pawn that dealt it.
void TakeInstigatorSwitches(const PawnProto& owner, uint32_t instigatorId) {
  PlayerAudioManager& audio = *owner.ProtoBB().m_PlayerAudioManager;
  if (audio.m_LastInstigatorNetworkId == instigatorId) return;
  const PawnProto* instigator = owner.World().FindPawn(instigatorId);
  if (!instigator || !instigator->ProtoBB().m_PlayerAudioManager) return;
  instigator->ProtoBB().m_PlayerAudioManager->ApplyInstigatorSwitch(audio.m_PlayerSoundEmitter);
  // Stored only after the switches were applied, so an instigator that isn't found is looked up
  // again at its next hit. For hits by pawns 4, 4 and 9, the switches are applied at the first and
  // the third.
  audio.m_LastInstigatorNetworkId = instigatorId;
}

/// Calls `start(descriptor, playing)` for each descriptor whose target matches the pawn, and registers what it
/// started, so that it is stopped with the request.
///
/// A descriptor is registered even if it started nothing, for example because its preset is missing or its sound is
/// invalid. The server repeats a request in every snapshot until it ends. Without a registered entry the client would
/// try to start it again in every frame.
template <class Descriptor, class F>
void StartEach(const std::vector<Descriptor>* descriptors, const FeedbackSelector& entry, const PawnProto& owner,
               uint8_t uniqueID, F start) {
  for (size_t i = 0; descriptors && i < descriptors->size(); ++i) {
    if (!(*descriptors)[i].m_PlaybackTarget.IsAMatch(owner)) continue;
    PlayingRequest playing{uniqueID, &entry, int(i)};
    start((*descriptors)[i], playing);
    // Registered after `start`, because the list stores a copy and would miss later changes to
    // `playing`.
    FeedbackRequestHandler::Of(owner)->RegisterPlayingFeedback(playing);
  }
}

}  // namespace

bool FeedbackSelector::RequiresInstigatorSoundInfo(const FeedbackRequest& request) {
  return request.m_RequestSource == FeedbackRequest::Source::Contact;
}

// Starts all matching effects and then all matching sounds of the entry. Each gets its own
// PlayingRequest with the same id, so one request can own several entries, which
// FeedbackRequestHandler::OnUpdate stops one by one.
void FeedbackSelector::Play(Node* referential, const ProtoBlackboard& blackboard,
                            const FeedbackRequest& request) const {
  const PawnProto& owner = *blackboard.m_PawnProto;
  StartEach(GetVFXFeedbackDescriptors(), *this, owner, request.m_UniqueID,
            [&](const VFXFeedbackDescriptor& descriptor, PlayingRequest& playing) {
              if (!descriptor.m_VFXPreset) return Logs::LogError(Logs::Cat::FEEDBACK, NoPreset);
              StartEffect(*descriptor.m_VFXPreset, referential, blackboard, playing);
            });
  StartEach(GetSoundFeedbackDescriptors(), *this, owner, request.m_UniqueID,
            [&](const SoundFeedbackDescriptor& descriptor, PlayingRequest& playing) {
              const Ref<SoundEmitter>& emitter = blackboard.m_PlayerAudioManager->m_PlayerSoundEmitter;
              if (!emitter || !descriptor.m_Sound.IsValid()) return;
              // The switches have to be on the emitter before the sound is played on it below.
              if (RequiresInstigatorSoundInfo(request)) {
                TakeInstigatorSwitches(owner, request.m_InstigatorNetworkId);
                if (const auto ground = emitter->GetNode().Find<SkateGround>()) ground->TakeBlow();
              }
              const uint32_t playingID = descriptor.m_Sound.Play(emitter);
              // A fire-and-forget sound leaves PlaySoundID at 0, which Stop skips, so the end of
              // the request doesn't cut it off.
              if (!descriptor.m_FireAndForget) playing.PlaySoundID = playingID;
            });
}

// Handles the HUD part and registers a single entry for it, even if there is no UI descriptor.
// DescriptorIndex stays at WholeEntry, because no single descriptor was chosen from a list.
void FeedbackSelector::Play(PawnProto& owner, uint32_t instigatorNetworkId, uint8_t uniqueID) const {
  PlayingRequest playing{uniqueID, this};
  if (const UIFeedbackDescriptor* descriptor = GetUIFeedbackDescriptor()) {
    const PawnProto* instigator = owner.World().FindPawn(instigatorNetworkId);
    // An instigator that isn't found counts as not hostile, as does a teammate or the pawn itself.
    const bool isHostile = instigator && instigator->GetTeamId() != owner.GetTeamId();
    if (isHostile && owner.ProtoBB().m_IsLocalPlayer && ShowsAttacker(GetFeedbackIdentifier())) {
      DamageAwarenessHandler::Of(owner)->AddHit(instigatorNetworkId);
    }
    // Unlike the arrow above, this event isn't limited to the local player's pawn.
    if (isHostile && descriptor->m_FeedbackType == UIFeedbackDescriptor::UIFeedbackType::HitReceived) {
      EventsContainer::Gameplay::FireHitPlayer(instigatorNetworkId, owner.IsDead());
    }
    const bool endsByItself =
        owner.ProtoBB().m_IsLocalPlayer && StatusEffectHandler::Of(owner)->AddStatusEffect(GetFeedbackIdentifier());
    // Without a selector, StopFeedback doesn't call Stop, so the status effect isn't removed when
    // the request ends. The entry itself is still needed, because it marks the request as
    // processed.
    if (endsByItself) playing.Selector = nullptr;
  }
  FeedbackRequestHandler::Of(owner)->RegisterPlayingFeedback(playing);
}

void FeedbackSelector::Stop(const PlayingRequest& playing, PawnProto& owner) const {
  if (GetVFXFeedbackDescriptors() && !GetVFXPreset(playing.DescriptorIndex)) Logs::LogError(Logs::Cat::VFX, NoPreset);
  // The number tells whether the effect still plays for this request. If 3 was stored and the
  // effect has since been started again as number 4, it belongs to another playback and is left
  // alone.
  if (playing.FXBase && playing.FXBase->IsPlaying(playing.PlayNumber)) playing.FXBase->Stop(true);
  if (playing.FXBaseSequence && playing.FXBaseSequence->PlayNumber() == playing.PlayNumber) {
    playing.FXBaseSequence->Stop();
  }
  if (playing.CommandPreset) playing.CommandPreset->UndoActions();
  // 0 means that no sound was started or that it was fire-and-forget.
  if (playing.PlaySoundID != 0) SoundEvent::Stop(playing.PlaySoundID, SoundFadeMs);
  if (GetUIFeedbackDescriptor()) StatusEffectHandler::Of(owner)->RemoveStatusEffect(GetFeedbackIdentifier());
}

}  // namespace Zanter
