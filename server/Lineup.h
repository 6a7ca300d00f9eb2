#pragma once
#include "engine/math/Random.h"
#include "server/MatchOrder.h"
#include "shared/match/data/ArenaStartConfig.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include "shared/netcode/messages/session/ClientAuthenticationMessageData.h"

#include <map>

namespace Zanter {
class NPCSpawner;
struct PawnUtils;
}  // namespace Zanter

namespace Zanter::Server {

/// The pawns of a match. Players and bots have numbered seats, from 1 on. The number of a seat is both the network id
/// of its pawn and the transport's id of its player. A seat without a player belongs to a bot. The arena's NPCs follow
/// after the seats and have none.
class Lineup {
public:
  static constexpr int PlayersPerTeam = 3, MostPawns = 9;
  // The players' answers. The key is the seat.
  using Answers = std::map<uint32_t, const ClientAuthenticationMessageData*>;

  Lineup(const MatchOrder& order, int teams) : m_order(order), m_teams(teams) {}

  int Teams() const { return m_teams; }
  /// Number of seats in this match.
  uint32_t Seats() const;
  /// Assigns teams and characters. The players who are present choose first, then bots fill up the teams. With
  /// `characters`, the bots of a team have different roles, and get names and skins.
  void SetUp(const Answers& players, const TableSizes& tables, const PawnUtils* characters = nullptr);

  /// Adds the NPCs of a spawner at its spawn point. Call it after SetUp.
  void AddNpcs(const NPCSpawner& spawner, const PawnUtils& characters);
  /// Join replaces a bot by a player, at its position and with its character, which the other clients have loaded
  /// already. Leave replaces the player by a bot.
  void Join(uint32_t seat, const ClientAuthenticationMessageData& player);
  void Leave(uint32_t seat);

  /// Moves the pawns when there is no simulation: bots circle around the centre, players stand still.
  void Move(double time);

  /// All pawns, sorted by seat.
  const std::vector<std::shared_ptr<SpawnInfoMessageData>>& Pawns() const { return m_pawns; }
  /// The pawns without the NPCs. Only these have scores and capture zones.
  std::span<const std::shared_ptr<SpawnInfoMessageData>> Seated() const {
    return std::span(m_pawns).first(m_pawns.size() - m_npcs);
  }

private:
  uint8_t TeamFor(const ClientAuthenticationMessageData& player) const;
  uint8_t SmallestTeam() const;
  void NameBots(const PawnUtils* characters);
  void DressBots(const PawnUtils* characters);
  void Cast(SpawnInfoMessageData& bot, const PawnUtils& characters, Random& random) const;

  const MatchOrder& m_order;
  const int m_teams;
  std::vector<std::shared_ptr<SpawnInfoMessageData>> m_pawns;
  std::vector<std::string> m_botNames;     // the index is the seat
  std::vector<PlayerCustom> m_botOutfits;  // the index is the seat
  size_t m_npcs = 0;
  int32_t m_botBehavior = -1;
};

}  // namespace Zanter::Server
