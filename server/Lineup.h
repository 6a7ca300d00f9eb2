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

/// The pawns of a match, each in a seat. The seat's number, from 1 on, is the pawn's network id and the transport's id
/// of the player who sits there. A seat without a player is a bot's. The arena's NPCs follow, without seats.
class Lineup {
public:
  static constexpr int PlayersPerTeam = 3, MostPawns = 9;
  using Answers = std::map<uint32_t, const ClientAuthenticationMessageData*>;  // of players, by seat

  Lineup(const MatchOrder& order, int teams) : m_order(order), m_teams(teams) {}

  int Teams() const { return m_teams; }
  /// How many seats there will be.
  uint32_t Seats() const;
  /// Those who are here choose first, then teams are filled up with bots. With `characters`, the bots of a team differ
  /// in their roles, and have names and skins.
  void SetUp(const Answers& players, const TableSizes& tables, const PawnUtils* characters = nullptr);

  /// After that: those who stand at the spawn point of that spawner.
  void AddNpcs(const NPCSpawner& spawner, const PawnUtils& characters);
  /// A player takes over from a bot, where that one is and with its character: the others have it already. And a bot
  /// from a player.
  void Join(uint32_t seat, const ClientAuthenticationMessageData& player);
  void Leave(uint32_t seat);

  /// As long as nobody can skate, bots circle about the middle, and players stand.
  void Move(double time);

  /// In the order of their seats.
  const std::vector<std::shared_ptr<SpawnInfoMessageData>>& Pawns() const { return m_pawns; }
  /// Without the NPCs: these have scores and take zones.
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
  std::vector<std::string> m_botNames;     // by seat
  std::vector<PlayerCustom> m_botOutfits;  // by seat
  size_t m_npcs = 0;
  int32_t m_botBehavior = -1;
};

}  // namespace Zanter::Server
