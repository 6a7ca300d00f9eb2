#pragma once
#include "engine/math/Ray.h"
#include "shared/pawn/core/PawnProto.h"

#include <array>

namespace Zanter {
class AbilityLaunchTable;
class AppliedMovementSystemHandler;
}  // namespace Zanter

namespace Zanter::Server {

/// A pawn on the server, with its previous positions and the hits that clients should show on it.
class Skater {
public:
  /// Hits are tested against the positions at which the attacker saw the others, but at most this many ticks ago.
  static constexpr int32_t MaxRewind = 30;
  static constexpr float EyeHeight = 1.6f;  // in metres, for clients that don't send the position of their camera

  /// Starts at the position in the record, which it then keeps up to date.
  Skater(ISimulationWorld& world, Node& body, SpawnInfoMessageData& record, const PawnDescriptor& descriptor,
         size_t index);

  PawnProto& Pawn() const { return *m_pawn; }
  AbilitySystemHandler& Abilities() const { return m_pawn->AbilitySystem(); }
  /// The abilities that the skater can start. Null for a character without controls.
  const AbilityLaunchTable* LaunchTable() const { return m_launchTable; }
  const SpawnInfoMessageData& Record() const { return m_record; }
  /// True if a bot controls the skater. A bot also does until its player has loaded the match.
  bool IsBot() const { return m_record.m_isReplacementBot || m_isPlayerLoading; }
  uint32_t Id() const { return m_record.m_networkId; }
  uint8_t Team() const { return m_record.m_team; }
  /// Index of this skater in the simulation's list.
  size_t Index() const { return m_index; }
  /// The collision layer that clients use for this skater. Only skaters on the layer Player are in the way of others.
  CollisionLayer Layer() const;
  float HealthRatio() const { return Abilities().GetAttributeRatio(GameplayAttributeType::Health); }

  /// Sets the pawn's command for the next tick. The position of the camera is limited to the skater's body, whatever
  /// the client claims.
  void Command(const ControlInputClass& command);
  /// Simulates abilities, movement and physics for one tick.
  void Tick(const GameTime& time, bool isMovementAllowed);
  /// Moves the skater in addition to its own movement, as far as walls allow it.
  void Push(Vec3 displacement);
  /// Takes effect with the next movement. Without a rotation, the skater keeps its own.
  void Teleport(Vec3 position, std::optional<Quat> rotation = {});

  /// Position of the feet.
  Vec3 Position() const { return m_record.m_position; }
  /// The position after an earlier tick, which may be at most MaxRewind ticks ago.
  Vec3 PositionAt(int32_t tick) const { return m_history[size_t(tick) % m_history.size()]; }
  Vec3 Velocity() const { return m_pawn->ProtoBB().m_NavAgentWrapper.Velocity(); }
  Vec3 Chest() const { return Position() + Vec3::Up * (0.7f * m_pawn->Height()); }
  /// The ray from the eyes along the view. Its direction has a length of 1.
  Ray Sight() const;
  /// The tick at which the player saw the other skaters when they gave the current command. For bots, the current tick.
  int32_t SeenTick() const;
  /// The tick of the newest snapshot that the client had applied when it predicted the current tick. For bots, the
  /// previous tick.
  int32_t AcknowledgedTick() const;

  /// Adds a hit, which clients show for half a second.
  void AddFeedback(const ContactParameters& contact, bool isBlocked, uint32_t instigator);
  /// Writes the feedback requests that a snapshot contains.
  void FillFeedback(ProtoStateMessageData& state) const;

  const Pose m_spawn;  // where it was spawned, and where it respawns
  bool m_respawns = true;
  bool m_isRooted = false;  // a script keeps the skater in place
  bool m_isPlayerLoading = false;

private:
  static constexpr uint8_t GuardFeedbackId = FeedbackRequest::FirstServerID, HealingFeedbackId = GuardFeedbackId + 1,
                           PoisonFeedbackId = 254;
  static constexpr uint8_t FirstFeedbackId = 253, LastFeedbackId = HealingFeedbackId + 1;  // of hits

  struct Feedback {
    FeedbackRequest m_request;
    int32_t m_endTick = 0;
  };

  int32_t Now() const { return m_pawn->World().CommandTime().m_tick; }
  void NotePose();

  SpawnInfoMessageData& m_record;
  const size_t m_index;
  std::unique_ptr<PawnProto> m_pawn;
  const AbilityLaunchTable* m_launchTable = nullptr;
  std::array<Vec3, MaxRewind + 2> m_history;  // index: tick modulo size
  std::array<Feedback, 8> m_feedback;         // the newest replaces the oldest
  size_t m_feedbackCount = 0;                 // since the start of the match
};

}  // namespace Zanter::Server
