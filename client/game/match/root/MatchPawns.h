#pragma once
#include "shared/match/data/CachedPlayer.h"

#include <vector>

namespace Engine {
class Node;
}

namespace Zanter {

class DroneNetworkComponent;
class PawnProto;
class ProtoNetworkComponent;

/// The skaters of a match. Lists all skaters in the order in which they were spawned, the active ones (not suspended),
/// and the active ones of each team. The drones of spectators are in no list and can only be found by their network
/// ids.
class MatchPawns {
public:
  using List = std::vector<Ref<ProtoNetworkComponent>>;

  /// Reserves memory for the largest number of players that the match can have.
  void Prepare(size_t teamCount, size_t playersPerTeam);
  /// The pawn's team must be less than TeamCount. The pawn counts as active unless it is suspended.
  void Add(const Ref<ProtoNetworkComponent>& pawn);
  void AddDrone(uint32_t networkId, const Ref<DroneNetworkComponent>& drone) { m_drones[networkId] = drone; }
  void SetSuspended(const PawnProto& pawn, bool isSuspended);
  void DestroyAll();

  const List& Active() const { return m_active; }
  const List& All() const { return m_all; }
  const List& ActiveIn(uint8_t team) const { return m_activeByTeam.at(team); }
  uint8_t TeamCount() const { return uint8_t(m_activeByTeam.size()); }

  /// Returns false for characters that aren't players, such as NPCs.
  bool Has(const PawnProto& pawn) const;
  // These return null if there is no such pawn. FindActive only searches the active ones.
  Ref<ProtoNetworkComponent> Find(uint32_t networkId) const;
  Ref<DroneNetworkComponent> FindDrone(uint32_t networkId) const;
  PawnProto* FindActive(uint8_t playerID) const;
  PawnProto* FindActive(const Node& visual) const;

  CachedPlayers PlayersByNetworkId() const;

private:
  List m_active, m_all;
  std::vector<List> m_activeByTeam;
  std::vector<Ref<Node>> m_roots;  // the node of each pawn in m_all, at the same index
  std::unordered_map<uint32_t, Ref<ProtoNetworkComponent>> m_byNetworkId;
  std::unordered_map<uint32_t, Ref<DroneNetworkComponent>> m_drones;
};

}  // namespace Zanter
