#include "server/SnapshotWriter.h"

#include "server/Player.h"
#include "shared/abilities/data/AttackAbilityData.h"
#include "shared/abilities/system/BaseAbility.h"
#include "shared/match/effects/GameModeEffectListNotification.h"

namespace Zanter::Server {
namespace {

constexpr uint32_t NoTarget = 0xFFFFFFFF;

void Fill(const SpawnInfoMessageData& pawn, ProtoStateMessageData& state) {
  state.m_ProtoNetworkId = pawn.m_networkId;
  state.m_Position = pawn.m_position;
  state.m_Rotation = pawn.m_rotation;
  state.m_NormalizedVelocity = pawn.m_isReplacementBot ? Vec3::Forward : Vec3::Zero;
  for (GameplayAttribute& attribute : state.m_GameplayAttributes) attribute = {100, 0, 100};
}

void Fill(const Skater& skater, ProtoStateMessageData& state) {
  state.m_NormalizedVelocity = skater.Pawn().MovementSystemHandler().GetNormalizedVelocity();
  for (size_t i = 0; i < state.m_GameplayAttributes.size(); ++i) {
    state.m_GameplayAttributes[i] = skater.Abilities().Attributes()[GameplayAttributeType(i)];
  }
  skater.FillFeedback(state);
}

/// Returns the direction of a swing in degrees: down 0, left 90, up 180, right 270. Returns 0 for other abilities.
float SwipeUnitAngleOf(const BaseAbility* ability) {
  const auto* swing = ability ? dynamic_cast<const SimpleAttackAbilityData*>(ability->AbilityData()) : nullptr;
  if (!swing) return 0;
  const Vec2 line = swing->m_EndPoint - swing->m_StartPoint;
  return Repeat(Atan2(-line.x, -line.y) * DegreesPerRadian, 360);
}

/// Writes what other players see of a skater, in addition to the common state. Their clients create the feedback for
/// its ability themselves.
void Fill(const Skater& skater, ProtoStateRemoteMessageData& state) {
  skater.Abilities().FillProtoState(state);
  state.m_SwipeAttackRemoteData.m_SwipeUnitAngle = SwipeUnitAngleOf(skater.Abilities().AnimatingAbility());
  state.m_CollisionLayer = skater.Layer();
  state.m_CameraForward = skater.Pawn().m_ControlInput.m_CameraForward;
}

struct UnknownNotification final : Message<UnknownNotification, INetworkNotification> {
  int32_t DirectoryIndex() const override { return 4; }
  void FireNotificationReceived() const override {}
  template <class Packet> void SerializeInternal(Packet& packet) { packet.SerializeInt(m_NotificationId); }
};

}  // namespace

void SnapshotWriter::Write(int32_t tick, GameModeToken& token, ZanterPacketWriter& packet, Player& player,
                           PingMessageData::Date now, Fault fault) {
  m_tick = tick;
  m_token = &token;
  m_message.m_PingFromServer.Stamp(now);
  m_message.m_PongForClient = std::exchange(player.m_lastPing, {});
  DescribePawns(player.Id());
  DescribeLocalPawn(player);
  m_message.m_RespawnMessageData = m_match.Respawns();
  player.m_notifications.CollectFor(m_tick, player.m_commands.AcknowledgedServerTick(), m_notifications);
  packet.Clear();
  fault == Fault::None ? Write(packet) : WriteFaulty(fault, packet);
}

Skater* SnapshotWriter::FindSkater(uint32_t id) const {
  return m_match.GetSimulation() ? m_match.GetSimulation()->FindSkater(id) : nullptr;
}

/// Writes what all clients receive about each pawn. The client's own pawn has a separate field in the message.
void SnapshotWriter::DescribePawns(uint32_t localId) {
  m_others.clear();
  for (const auto& pawn : m_match.Pawns().Pawns()) {
    const bool isLocal = pawn->m_networkId == localId;
    ProtoStateMessageData& state =
        isLocal ? m_message.m_ProtoStateLocalMessageData.m_CommonStateData : m_others.emplace_back().m_CommonStateData;
    Fill(*pawn, state);
    const Skater* skater = FindSkater(pawn->m_networkId);
    if (skater) Fill(*skater, state);
    if (skater && !isLocal) Fill(*skater, m_others.back());
  }
}

/// Writes what a client needs in addition to predict its own pawn.
void SnapshotWriter::DescribeLocalPawn(const Player& player) {
  ProtoStateLocalMessageData& local = m_message.m_ProtoStateLocalMessageData;
  local.m_LastServerReceivedInputTick = player.m_commands.NewestTick();
  // Without abilities no command is reported as used. Otherwise clients would conclude that their abilities were
  // refused.
  local.m_LastCommandTickUsedByServer = m_match.GetFight() ? player.m_commands.UsedTick() : 0;
  local.m_TargetID = NoTarget;
  const Skater* skater = FindSkater(player.Id());
  local.m_IsMovementAllowed = skater && m_match.GetSimulation()->IsMovementAllowed() && !skater->m_isRooted;
  if (skater) {
    skater->Abilities().FillProtoState(local);
    local.m_ActionStateData = skater->Pawn().Context().m_ActionState;
    local.m_TargetID = skater->Pawn().Context().m_TargetID;
  }

  local.m_ControlZonesThatPlayerIsIn.clear();
  for (const Zone& zone : m_referee.Zones()) {
    const bool isThere = std::ranges::count(zone.m_inside, player.Id(), &SpawnInfoMessageData::m_networkId);
    if (isThere) local.m_ControlZonesThatPlayerIsIn.push_back(zone.State().m_NetworkId);
  }
}

// Faults

void SnapshotWriter::WriteFaulty(Fault fault, ZanterPacketWriter& packet) {
  ProtoStateLocalMessageData& local = m_message.m_ProtoStateLocalMessageData;
  if (fault == Fault::FeedbackCount) return WriteMaxOf(local.m_CommonStateData.m_ActiveFeedbackRequests, 5, packet);
  if (fault == Fault::AbilityCount) return WriteMaxOf(local.m_ActiveAbilitiesCount, 4, packet);
  if (fault == Fault::NotificationClass) {
    UnknownNotification unknown;
    m_notifications.push_back(&unknown);
    return Write(packet);
  }
  GameModeEffectListNotification effects;
  effects.m_EffectListID = 250;
  m_notifications.push_back(&effects);
  m_token->Resize(m_match.Pawns().Teams() + 1);
  if (m_referee.Zones().empty()) {
    Write(packet);
  } else {
    WriteMaxOf(m_referee.Zones()[0].State().m_CurrentState, 4, packet);
  }
  m_token->Resize(m_match.Pawns().Teams());
}

/// Writes the largest number that the bits of the field can hold, which the writer itself would never do.
template <class T> void SnapshotWriter::WriteMaxOf(T& field, int numBits, ZanterPacketWriter& packet) {
  ZanterPacketWriter other = packet;
  const T value = std::exchange(field, T(0));
  Write(packet);
  field = T(1);
  Write(other);
  field = value;
  int position = 0;  // the first bit that differs is the lowest bit of the field
  while (packet.PeekAt(position, 1) == other.PeekAt(position, 1)) ++position;
  packet.Insert(position, numBits, ~0u);
}

}  // namespace Zanter::Server
