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

/// The skaters of a match, in the order of their coming: all that were spawned, those that take part at the moment, and
/// these by team. The drones of spectators are only found by their ids.
class MatchPawns {
public:
  using List = std::vector<Ref<ProtoNetworkComponent>>;

  /// Makes room for as many as the match may have.
  void Prepare(size_t teamCount, size_t playersPerTeam);
  /// Its team is below the count. It takes part while it isn't suspended.
  void Add(const Ref<ProtoNetworkComponent>& pawn);
  void AddDrone(uint32_t networkId, const Ref<DroneNetworkComponent>& drone) { m_drones[networkId] = drone; }
  void SetSuspended(const PawnProto& pawn, bool isSuspended);
  void DestroyAll();

  const List& Playing() const { return m_playing; }
  const List& All() const { return m_all; }
  const List& PlayingIn(uint8_t team) const { return m_playingByTeam.at(team); }
  uint8_t TeamCount() const { return uint8_t(m_playingByTeam.size()); }

  /// False for characters beside the players.
  bool Has(const PawnProto& pawn) const;
  // None when there is no such pawn.
  Ref<ProtoNetworkComponent> Find(uint32_t networkId) const;
  Ref<DroneNetworkComponent> FindDrone(uint32_t networkId) const;
  PawnProto* FindPlaying(uint8_t playerID) const;
  PawnProto* FindPlaying(const Node& visual) const;

  CachedPlayers WhoIsWho() const;

private:
  List m_playing, m_all;
  std::vector<List> m_playingByTeam;
  std::vector<Ref<Node>> m_roots;  // of m_all
  std::unordered_map<uint32_t, Ref<ProtoNetworkComponent>> m_byNetworkId;
  std::unordered_map<uint32_t, Ref<DroneNetworkComponent>> m_drones;
};

}  // namespace Zanter
