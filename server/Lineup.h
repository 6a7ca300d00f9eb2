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

/// The pawns of a match. Players and bots have seats; a seat without a player belongs to a bot. The arena's NPCs follow
/// after the seats and have none.
///
/// The network id of a pawn is the transport's id of its player. The transport assigns the lowest free id to each
/// client, so the id decides what a client becomes: the first ids are for the people for whom the match waits, the next
/// ones for spectators, who have no seats, and the others for people who replace bots. People who come back to a
/// match get their id back, unless it is taken.
class Lineup {
public:
  static constexpr int PlayersPerTeam = 3, MaxPawns = 9;
  // The authentication messages of the connected players, by client id.
  using Authentications = std::map<uint32_t, const ClientAuthenticationMessageData*>;

  Lineup(const MatchOrder& order, int teams) : m_order(order), m_teams(teams) {}

  int Teams() const { return m_teams; }
  /// Returns whether there is a seat or a drone for the client with this id.
  bool HasRoomFor(uint32_t id) const { return id <= Seats() + m_order.m_Spectators; }
  bool IsSpectator(uint32_t id) const {
    return id > ExpectedPlayers() && id <= ExpectedPlayers() + m_order.m_Spectators;
  }
  /// Returns the client ids that are reserved for spectators.
  std::vector<uint32_t> Spectators() const;
  /// Assigns teams and characters. The players who are present choose first, then bots fill up the teams. With
  /// `characters`, the bots of a team have different roles, and get names and skins.
  void SetUp(const Authentications& players, const TableSizes& tables, const PawnUtils* characters = nullptr);

  /// Adds the NPCs of a spawner at its spawn point. Call it after SetUp.
  void AddNpcs(const NPCSpawner& spawner, const PawnUtils& characters);
  /// Join replaces a bot by a player, at its position and with its character, which the other clients have loaded
  /// already. Leave replaces the player by a bot.
  void Join(uint32_t id, const ClientAuthenticationMessageData& player);
  void Leave(uint32_t id);

  /// Moves the pawns when there is no simulation: bots circle around the centre, players stand still.
  void Move(double time);

  /// All pawns, sorted by seat.
  const std::vector<std::shared_ptr<SpawnInfoMessageData>>& Pawns() const { return m_pawns; }
  /// The pawns without the NPCs. Only these have scores and capture zones.
  std::span<const std::shared_ptr<SpawnInfoMessageData>> Seated() const {
    return std::span(m_pawns).first(m_pawns.size() - m_npcs);
  }

private:
  /// Number of players for whom the match waits.
  uint32_t ExpectedPlayers() const { return std::max(uint32_t(m_order.m_Players.size()), 1u); }
  /// Number of seats for players and bots.
  uint32_t Seats() const;
  uint32_t IdOf(size_t seat) const {
    return uint32_t(seat) + 1 + (seat < ExpectedPlayers() ? 0 : m_order.m_Spectators);
  }
  size_t SeatOf(uint32_t id) const { return id - 1 - (id <= ExpectedPlayers() ? 0 : m_order.m_Spectators); }
  uint8_t TeamFor(const ClientAuthenticationMessageData& player) const;
  uint8_t SmallestTeam() const;
  void NameBots(const Authentications& players, const PawnUtils* characters);
  void DressBots(const PawnUtils* characters);
  void AssignCharacter(SpawnInfoMessageData& bot, const PawnUtils& characters, Random& random) const;

  const MatchOrder& m_order;
  const int m_teams;
  std::vector<std::shared_ptr<SpawnInfoMessageData>> m_pawns;
  std::vector<std::string> m_botNames;     // the index is the seat
  std::vector<PlayerCustom> m_botOutfits;  // the index is the seat
  size_t m_npcs = 0;
  int32_t m_botBehavior = -1;
};

}  // namespace Zanter::Server
