#include "shared/match/score/TeamScoreboard.h"

#include "base/events/GameplayEvents.h"
#include "base/logging/Logs.h"

namespace Zanter {

int32_t TeamScoreboard::GetTeamScore(ScoreTypes type) const {
  const int32_t* value = m_TeamScores.Find(type);
  return value ? *value : 0;
}

int32_t TeamScoreboard::GetScore(uint32_t pawnNetworkId, ScoreTypes type) const {
  if (const PlayerScoreboard* pawn = FindPawn(pawnNetworkId)) return pawn->GetScore(type);
  Logs::LogWarning(Logs::Cat::GAMEPLAY, "TeamScoreBoard - Trying to get score for unregistered pawn in team {0}",
                   pawnNetworkId);
  return 0;
}

std::vector<uint32_t> TeamScoreboard::GetPlayers() const {
  std::vector<uint32_t> players;
  for (const PlayerScoreboard& player : m_PlayerScoreboards) players.push_back(player.PawnNetworkId());
  return players;
}

void TeamScoreboard::AddPawn(uint32_t pawnNetworkId, ManagedScoreTypes types) {
  if (FindPawn(pawnNetworkId)) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "TeamScoreBoard - Trying to add the same pawn to the team twice {0}",
                          pawnNetworkId);
  }
  m_PlayerScoreboards.emplace_back(pawnNetworkId, types);
}

void TeamScoreboard::RemovePawn(uint32_t pawnNetworkId) {
  const auto isPawn = [&](const PlayerScoreboard& player) { return player.PawnNetworkId() == pawnNetworkId; };
  if (std::erase_if(m_PlayerScoreboards, isPawn) > 0) return;
  Logs::LogWarning(Logs::Cat::GAMEPLAY, "TeamScoreBoard - Pawn not found in team {0}", pawnNetworkId);
}

void TeamScoreboard::SendInternalScoreTypes(bool send) {
  for (PlayerScoreboard& player : m_PlayerScoreboards) player.SendInternalScoreTypes = send;
}

PlayerScoreboard* TeamScoreboard::FindPawn(uint32_t pawnNetworkId) {
  const auto found = std::ranges::find(m_PlayerScoreboards, pawnNetworkId, &PlayerScoreboard::PawnNetworkId);
  return found == m_PlayerScoreboards.end() ? nullptr : &*found;
}

const PlayerScoreboard* TeamScoreboard::FindPawn(uint32_t pawnNetworkId) const {
  return const_cast<TeamScoreboard*>(this)->FindPawn(pawnNetworkId);
}

void TeamScoreboard::Serialize(ZanterPacketWriter& packet) const {
  m_TeamScores.Write(packet, [](ScoreTypes) { return true; });
  packet.SerializeByte(m_PlayerScoreboards.size());
  for (const PlayerScoreboard& player : m_PlayerScoreboards) {
    packet.SerializeUInt(player.PawnNetworkId());
    player.Serialize(packet);
  }
}

void TeamScoreboard::Serialize(ZanterPacketReader& packet) {
  m_TeamScores.Read(packet);
  uint8_t count = 0;
  packet.SerializeByte(count);
  if (count != m_PlayerScoreboards.size()) {
    Logs::LogError(Logs::Cat::NETWORKOBJECTS, "Team scoreboard size mismatch, got {0} expected {1}", count,
                   m_PlayerScoreboards.size());
  }
  for (; count > 0 && !packet.HasOverrun(); --count) {
    uint32_t networkId = 0;
    packet.SerializeUInt(networkId);
    if (packet.HasOverrun()) return;
    if (PlayerScoreboard* pawn = FindPawn(networkId)) {
      pawn->Serialize(packet);
    } else {
      Logs::LogError(Logs::Cat::NETWORKOBJECTS, "PlayerScoreboard not found for networkId {0}", networkId);
      PlayerScoreboard(networkId, {}).Serialize(packet);  // skips the data of an unknown pawn
    }
  }
}

void TeamScoreboard::SyncScores(const TeamScoreboard& source) {
  for (const ScoreList::Score& score : source.m_TeamScores) {
    if (m_TeamScores.Has(score)) continue;
    EventsContainer::Gameplay::FireTeamScoreChanged(m_TeamId, score.m_type, score.m_value);
    m_TeamScores.Set(score.m_type, score.m_value);
  }
  for (PlayerScoreboard& player : m_PlayerScoreboards) {
    if (const PlayerScoreboard* received = source.FindPawn(player.PawnNetworkId())) player.SyncScores(*received);
  }
}

}  // namespace Zanter
