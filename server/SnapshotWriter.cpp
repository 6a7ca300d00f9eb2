#include "server/SnapshotWriter.h"

#include "client/match/data/GameModeEffectListNotification.h"
#include "server/Player.h"
#include "server/Simulation.h"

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

struct UnknownNotification final : Message<UnknownNotification, INetworkNotification> {
  int32_t DirectoryIndex() const override { return 4; }
  void FireNotificationReceived() const override {}
  template <class Packet> void SerializeInternal(Packet& packet) { packet.SerializeInt(m_NotificationId); }
};

}  // namespace

void SnapshotWriter::Write(int32_t tick, ZanterPacketWriter& packet, Player& player, PingMessageData::Date now,
                           Fault fault) {
  m_tick = tick;
  m_message.m_PingFromServer.Stamp(now);
  m_message.m_PongForClient = std::exchange(player.m_lastPing, {});
  DescribePawns(player.Id());
  DescribeOwn(player);
  player.m_notices.CollectFor(m_tick, player.m_commands.AcknowledgedServerTick(), m_notifications);
  packet.Clear();
  fault == Fault::None ? Write(packet) : WriteWrongly(fault, packet);
}

/// What everybody may know. The player's own pawn has a place of its own in the message.
void SnapshotWriter::DescribePawns(uint32_t ownId) {
  m_others.clear();
  for (const auto& pawn : m_lineup.Pawns()) {
    const bool isOwn = pawn->m_networkId == ownId;
    ProtoStateMessageData& state =
        isOwn ? m_message.m_ProtoStateLocalMessageData.m_CommonStateData : m_others.emplace_back().m_CommonStateData;
    Fill(*pawn, state);
    const PawnProto* skater = m_simulation ? m_simulation->FindPawn(pawn->m_networkId) : nullptr;
    if (!skater) continue;
    state.m_NormalizedVelocity = skater->MovementSystemHandler().GetNormalizedVelocity();
    for (size_t i = 0; i < state.m_GameplayAttributes.size(); ++i) {
      state.m_GameplayAttributes[i] = skater->AbilitySystem().Attributes()[GameplayAttributeType(i)];
    }
    if (!isOwn) m_others.back().m_CameraForward = skater->m_ControlInput.m_CameraForward;
  }
}

/// What a client needs besides, to predict its own pawn.
void SnapshotWriter::DescribeOwn(const Player& player) {
  ProtoStateLocalMessageData& own = m_message.m_ProtoStateLocalMessageData;
  own.m_LastServerReceivedInputTick = player.m_commands.NewestTick();
  own.m_LastCommandTickUsedByServer = 0;
  own.m_TargetID = NoTarget;
  own.m_IsMovementAllowed = m_simulation && m_simulation->IsMovementAllowed();

  own.m_ControlZonesThatPlayerIsIn.clear();
  for (const Zone& zone : m_referee.Zones()) {
    const bool isThere = std::ranges::count(zone.m_inside, player.Id(), &SpawnInfoMessageData::m_networkId);
    if (isThere) own.m_ControlZonesThatPlayerIsIn.push_back(zone.State().m_NetworkId);
  }
}

// Faults -------------------------------------------------------------------------------------------------------------

void SnapshotWriter::WriteWrongly(Fault fault, ZanterPacketWriter& packet) {
  ProtoStateLocalMessageData& own = m_message.m_ProtoStateLocalMessageData;
  if (fault == Fault::FeedbackCount) return WriteMostOf(own.m_CommonStateData.m_ActiveFeedbackRequests, 5, packet);
  if (fault == Fault::AbilityCount) return WriteMostOf(own.m_ActiveAbilitiesCount, 4, packet);
  if (fault == Fault::NotificationClass) {
    UnknownNotification unknown;
    m_notifications.push_back(&unknown);
    return Write(packet);
  }
  GameModeEffectListNotification effects;
  effects.m_EffectListID = 250;
  m_notifications.push_back(&effects);
  m_referee.m_token.Resize(m_lineup.Teams() + 1);
  if (m_referee.Zones().empty()) {
    Write(packet);
  } else {
    WriteMostOf(m_referee.Zones()[0].State().m_CurrentState, 4, packet);
  }
  m_referee.m_token.Resize(m_lineup.Teams());
}

/// Writes the largest number that the field can hold, which the writer itself would never do.
template <class T> void SnapshotWriter::WriteMostOf(T& field, int numBits, ZanterPacketWriter& packet) {
  ZanterPacketWriter other = packet;
  const T value = std::exchange(field, T(0));
  Write(packet);
  field = T(1);
  Write(other);
  field = value;
  int place = 0;  // the lowest bit of the field is the first that differs
  while (packet.PeekAt(place, 1) == other.PeekAt(place, 1)) ++place;
  packet.Insert(place, numBits, ~0u);
}

}  // namespace Zanter::Server
