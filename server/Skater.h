#pragma once
#include "engine/math/Ray.h"
#include "shared/pawn/core/PawnProto.h"

#include <array>

namespace Zanter {
class AbilityLaunchTable;
class AppliedMovementSystemHandler;
}  // namespace Zanter

namespace Zanter::Server {

/// A pawn as the server has it: with where it has been, and with the hits that clients are to show on it.
class Skater {
public:
  /// How far back an attacker's view of others may lie, in ticks.
  static constexpr int32_t MostRewind = 30;
  static constexpr float EyeHeight = 1.6f;  // of who tells no camera

  /// Stands where its record says, and keeps that up to date.
  Skater(ISimulationWorld& world, Node& body, SpawnInfoMessageData& record, const PawnDescriptor& descriptor,
         size_t index);

  PawnProto& Pawn() const { return *m_pawn; }
  AbilitySystemHandler& Abilities() const { return m_pawn->AbilitySystem(); }
  /// None for a character without controls.
  const AbilityLaunchTable* LaunchTable() const { return m_launchTable; }
  const SpawnInfoMessageData& Record() const { return m_record; }
  uint32_t Id() const { return m_record.m_networkId; }
  uint8_t Team() const { return m_record.m_team; }
  /// Its place among the skaters of the match.
  size_t Index() const { return m_index; }
  float HealthRatio() const { return Abilities().GetAttributeRatio(GameplayAttributeType::Health); }

  /// What its player wants in the next tick. Whatever camera he claims to have, his eyes stay in his body.
  void Command(const ControlInputClass& command);
  /// Abilities, movement and physics.
  void Play(const GameTime& time, bool isMovementAllowed);
  /// Beside its own movement, as far as walls let it.
  void Push(Vec3 way);
  /// Takes place when it moves next. Without a rotation it keeps its own.
  void Teleport(Vec3 position, std::optional<Quat> rotation = {});

  /// Of its feet.
  Vec3 Position() const { return m_record.m_position; }
  /// Where it stood after that tick, which lies at most MostRewind back.
  Vec3 PositionAt(int32_t tick) const { return m_history[size_t(tick) % m_history.size()]; }
  Vec3 Velocity() const { return m_pawn->ProtoBB().m_NavAgentWrapper.Velocity(); }
  Vec3 Chest() const { return Position() + Vec3::Up * (0.7f * m_pawn->Height()); }
  /// From its eyes along its view, with a direction of length 1.
  Ray Sight() const;
  /// The tick at which its player saw the others when he gave the present command. Bots see the present.
  int32_t SeenTick() const;

  /// Clients show a contact for half a second.
  void AddFeedback(const ContactParameters& contact, bool isBlocked, uint32_t instigator);
  /// Its feedback requests, as a snapshot tells them.
  void FillFeedback(ProtoStateMessageData& state) const;

  const Pose m_spawn;  // where it came in, and comes back
  bool m_respawns = true;
  bool m_isRooted = false;  // by a script

private:
  static constexpr uint8_t FirstFeedbackId = 253, LastFeedbackId = 128;  // abilities count from 0 up
  static constexpr uint8_t PoisonFeedbackId = 254;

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
  std::array<Vec3, MostRewind + 2> m_history;  // by tick
  std::array<Feedback, 8> m_feedback;          // the newest replaces the oldest
  size_t m_feedbackCount = 0;                  // of the whole match
};

}  // namespace Zanter::Server
