#include "shared/match/score/GameModeScoreboard.h"

#include "base/logging/Logs.h"

#include <limits>

namespace Zanter {

void GameModeScoreboard::Initialize(int teamCount, Zanter::ManagedScoreTypes types) {
  m_Scoreboards.clear();
  m_ManagedScoreTypes = types;
  m_AreEntriesFrozen = false;
  Resize(teamCount);
}

void GameModeScoreboard::Resize(int teamCount) {
  std::erase_if(m_Scoreboards, [&](const TeamScoreboard& team) { return team.TeamId() >= teamCount; });
  for (int team = 0; team < teamCount; ++team) {
    if (!FindTeam(uint8_t(team))) AddTeam(uint8_t(team));
  }
}

void GameModeScoreboard::Register(uint32_t pawnNetworkId, uint8_t team) {
  if (m_AreEntriesFrozen || !Access(team)) return;
  FindTeam(team)->AddPawn(pawnNetworkId, m_ManagedScoreTypes);
}

void GameModeScoreboard::Unregister(uint32_t pawnNetworkId, uint8_t team) {
  if (m_AreEntriesFrozen || !Access(team)) return;
  FindTeam(team)->RemovePawn(pawnNetworkId);
}

// Scores

int32_t GameModeScoreboard::GetTeamScore(uint8_t team, ScoreTypes type) const {
  if (const TeamScoreboard* scoreboard = FindTeam(team)) return scoreboard->GetTeamScore(type);
  Logs::LogError(Logs::Cat::GAMEPLAY, "GameModeScoreboard - Trying to get the score of an unregistered team {0}", team);
  return 0;
}

int32_t GameModeScoreboard::GetPlayerScore(uint8_t team, uint32_t pawnNetworkId, ScoreTypes type) const {
  if (const TeamScoreboard* scoreboard = FindTeam(team)) return scoreboard->GetScore(pawnNetworkId, type);
  Logs::LogError(Logs::Cat::GAMEPLAY,
                 "GameModeScoreboard - Trying to get the score of a player ({0})in an unregistered team {1}",
                 pawnNetworkId, team);
  return 0;
}

std::vector<uint32_t> GameModeScoreboard::GetTeamPlayers(uint8_t team) const {
  const TeamScoreboard* scoreboard = Access(team);
  return scoreboard ? scoreboard->GetPlayers() : std::vector<uint32_t>();
}

uint8_t GameModeScoreboard::GetLeadingTeamId() const {
  const auto best = std::ranges::max_element(m_Scoreboards, {}, &TeamScoreboard::TotalScore);
  return best == m_Scoreboards.end() ? NoTeam : best->TeamId();
}

std::string GameModeScoreboard::ToText() const {
  std::string text;
  for (const TeamScoreboard& team : m_Scoreboards) {
    text += Format("{0}{1}", text.empty() ? "" : " : ", team.TotalScore());
  }
  return text;
}

std::vector<int32_t> GameModeScoreboard::GetOrderedScores() const {
  std::vector<int32_t> scores;
  for (const TeamScoreboard& team : m_Scoreboards) scores.push_back(team.TotalScore());
  std::ranges::sort(scores);
  return scores;
}

bool GameModeScoreboard::IsSecondPlace(uint8_t team) const {
  const TeamScoreboard* scoreboard = FindTeam(team);
  if (!scoreboard || m_Scoreboards.size() < 2) return false;
  const int32_t score = scoreboard->TotalScore();
  return score == GetSecondHighestScore() && score != GetOrderedScores().back();
}

int32_t GameModeScoreboard::GetSecondHighestScore() const {
  if (m_Scoreboards.size() < 2) return 0;
  int32_t highest = std::numeric_limits<int32_t>::min(), second = highest;
  for (const TeamScoreboard& team : m_Scoreboards) {
    second = std::max(second, std::min(highest, team.TotalScore()));
    highest = std::max(highest, team.TotalScore());
  }
  return second;
}

int32_t GameModeScoreboard::GetHighestTeamScore(uint8_t team, ScoreTypes type) const {
  int32_t highest = std::numeric_limits<int32_t>::min();
  const TeamScoreboard* scoreboard = Access(team);
  if (!scoreboard) return highest;
  for (const PlayerScoreboard& player : scoreboard->PlayerScoreboards()) {
    highest = std::max(highest, player.GetScore(type));
  }
  return highest;
}

int32_t GameModeScoreboard::GetLowestTeamScore(uint8_t team, ScoreTypes type) const {
  int32_t lowest = std::numeric_limits<int32_t>::max();
  const TeamScoreboard* scoreboard = Access(team);
  if (!scoreboard) return lowest;
  for (const PlayerScoreboard& player : scoreboard->PlayerScoreboards()) {
    lowest = std::min(lowest, player.GetScore(type));
  }
  return lowest;
}

bool GameModeScoreboard::IsHighestScoreForType(uint8_t team, uint32_t pawnNetworkId, ScoreTypes type,
                                               int32_t& value) const {
  value = GetPlayerScore(team, pawnNetworkId, type);
  return value == GetHighestTeamScore(team, type);
}

bool GameModeScoreboard::IsLowestScoreForType(uint8_t team, uint32_t pawnNetworkId, ScoreTypes type,
                                              int32_t& value) const {
  value = GetPlayerScore(team, pawnNetworkId, type);
  return value == GetLowestTeamScore(team, type);
}

// Snapshots

void GameModeScoreboard::Serialize(ZanterPacketWriter& packet) const {
  packet.SerializeByte(m_Scoreboards.size());
  for (const TeamScoreboard& team : m_Scoreboards) {
    packet.SerializeByte(team.TeamId());
    team.Serialize(packet);
  }
}

void GameModeScoreboard::Serialize(ZanterPacketReader& packet) {
  uint8_t count = 0;
  packet.SerializeByte(count);
  if (count != m_Scoreboards.size()) {
    Logs::LogError(Logs::Cat::NETWORKOBJECTS, "Scoreboard size mismatch, got {0} expected {1}", count,
                   m_Scoreboards.size());
  }
  for (; count > 0 && !packet.HasOverrun(); --count) {
    uint8_t id = 0;
    packet.SerializeByte(id);
    if (packet.HasOverrun()) return;
    TeamScoreboard* team = FindTeam(id);
    if (team) {
      team->Serialize(packet);
    } else {
      Logs::LogError(Logs::Cat::NETWORKOBJECTS, "TeamScoreboard not found for team {0}", id);
      TeamScoreboard(id).Serialize(packet);  // skips the data; an added team would break later snapshots
    }
  }
}

void GameModeScoreboard::SyncScores(const GameModeScoreboard& source) {
  for (TeamScoreboard& team : m_Scoreboards) {
    if (const TeamScoreboard* received = source.FindTeam(team.TeamId())) team.SyncScores(*received);
  }
}

// Teams

TeamScoreboard* GameModeScoreboard::FindTeam(uint8_t team) {
  const auto found = std::ranges::find(m_Scoreboards, team, &TeamScoreboard::TeamId);
  return found == m_Scoreboards.end() ? nullptr : &*found;
}

const TeamScoreboard* GameModeScoreboard::FindTeam(uint8_t team) const {
  return const_cast<GameModeScoreboard*>(this)->FindTeam(team);
}

TeamScoreboard& GameModeScoreboard::AddTeam(uint8_t team) {
  const auto position = std::ranges::lower_bound(m_Scoreboards, team, {}, &TeamScoreboard::TeamId);
  return *m_Scoreboards.emplace(position, team);
}

const TeamScoreboard* GameModeScoreboard::Access(uint8_t team) const {
  const TeamScoreboard* scoreboard = FindTeam(team);
  if (!scoreboard) {
    Logs::LogError(Logs::Cat::GAMEPLAY, "GameModeScoreboard - Trying to access an unregistered team {0}", team);
  }
  return scoreboard;
}

}  // namespace Zanter
