#include "server/SnapshotWriter.h"

#include "client/match/GameModeEffectListNotification.h"
#include "server/Player.h"

namespace Zanter::Server {
namespace {

using Token = GameModeDominationStateToken;
using enum Token::ScoreTypes;

constexpr uint32_t NoTarget = 0xFFFFFFFF;

std::vector<Token::Score> NoScores(std::initializer_list<Token::ScoreTypes> types) {
  std::vector<Token::Score> scores;
  for (const Token::ScoreTypes type : types) scores.push_back({type, 0});
  return scores;
}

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

void SnapshotWriter::Describe(int32_t tick, Token::GameModeState state, float timer) {
  m_tick = tick;
  m_token.m_GameModeState = state;
  m_token.m_Timer = timer;
  auto& teams = m_token.m_Scoreboard;
  if (!teams.empty()) return;
  for (uint8_t team = 0; team < m_lineup.Teams(); ++team) teams.push_back({team, NoScores({TotalScore})});
  for (const auto& pawn : m_lineup.Pawns()) {
    teams[pawn->m_team].m_players.push_back(
        {pawn->m_networkId, NoScores({Captures, Kills, Deaths, TotalScore, KillScore, CaptureScore, Passive})});
  }
}

void SnapshotWriter::Write(ZanterPacketWriter& packet, Player& player, PingMessageData::Date now, Fault fault) {
  m_message.m_PingFromServer.Stamp(now);
  m_message.m_PongForClient = std::exchange(player.m_lastPing, {});

  ProtoStateLocalMessageData& own = m_message.m_ProtoStateLocalMessageData;
  m_others.clear();
  for (const auto& pawn : m_lineup.Pawns()) {
    const bool isOwn = pawn->m_networkId == player.Id();
    Fill(*pawn, isOwn ? own.m_CommonStateData : m_others.emplace_back().m_CommonStateData);
  }
  own.m_LastServerReceivedInputTick = player.m_commands.NewestTick();
  own.m_LastCommandTickUsedByServer = 0;
  own.m_TargetID = NoTarget;
  own.m_IsMovementAllowed = false;

  player.m_notices.CollectFor(m_tick, player.m_commands.AcknowledgedServerTick(), m_notifications);
  UnknownNotification unknown;
  GameModeEffectListNotification effects;
  if (fault == Fault::NotificationClass) m_notifications.push_back(&unknown);
  if (fault == Fault::Values) {
    effects.m_EffectListID = 250;
    m_notifications.push_back(&effects);
    m_token.m_Scoreboard.push_back({200, NoScores({TotalScore})});
  }
  packet.Clear();
  if (fault == Fault::FeedbackCount) {
    WriteMostOf(own.m_CommonStateData.m_ActiveFeedbackRequests, 5, packet);
  } else if (fault == Fault::AbilityCount) {
    WriteMostOf(own.m_ActiveAbilitiesCount, 4, packet);
  } else {
    Write(packet);
  }
  if (fault == Fault::Values) m_token.m_Scoreboard.pop_back();
}

/// Writes the largest number that the field can hold, which the writer itself would never do.
void SnapshotWriter::WriteMostOf(int32_t& count, int numBits, ZanterPacketWriter& packet) {
  ZanterPacketWriter other = packet;
  Write(packet);
  count = 1;
  Write(other);
  count = 0;
  int place = 0;  // the lowest bit of the count is the first that differs
  while (packet.PeekAt(place, 1) == other.PeekAt(place, 1)) ++place;
  packet.Insert(place, numBits, ~0u);
}

}  // namespace Zanter::Server
