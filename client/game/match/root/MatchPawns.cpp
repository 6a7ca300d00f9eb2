#include "client/game/match/root/MatchPawns.h"

#include "base/logging/Logs.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/pawn/drone/DroneBHV.h"
#include "client/game/startup/boot/Main.h"

namespace Zanter {
namespace {

/// Returns the first pawn for which `isIt` returns true, or null.
template <class F> PawnProto* FindIf(const MatchPawns::List& pawns, F isIt) {
  for (const Ref<ProtoNetworkComponent>& pawn : pawns) {
    if (pawn && pawn->PawnProto() && isIt(*pawn->PawnProto())) return pawn->PawnProto();
  }
  return nullptr;
}

}  // namespace

void MatchPawns::Prepare(size_t teamCount, size_t playersPerTeam) {
  m_activeByTeam.resize(teamCount);
  for (List& team : m_activeByTeam) team.reserve(playersPerTeam);
  m_active.reserve(playersPerTeam * teamCount);
  m_all.reserve(playersPerTeam * teamCount);
}

void MatchPawns::Add(const Ref<ProtoNetworkComponent>& pawn) {
  m_byNetworkId[pawn->PawnProto()->NetworkID()] = pawn;
  m_all.push_back(pawn);
  m_roots.push_back(&pawn->GetNode());
  SetSuspended(*pawn->PawnProto(), pawn->Suspended());
}

void MatchPawns::SetSuspended(const PawnProto& pawn, bool isSuspended) {
  if (!Has(pawn)) return;
  const Ref<ProtoNetworkComponent> component = Find(pawn.NetworkID());
  for (List* list : {&m_active, &m_activeByTeam.at(pawn.GetTeamId())}) {
    if (isSuspended) {
      std::erase(*list, component);
    } else if (std::ranges::find(*list, component) == list->end()) {
      list->push_back(component);
    }
  }
}

void MatchPawns::DestroyAll() {
  if (Main::ApplicationIsQuitting()) m_all.clear();  // the world destroys the pawns, possibly before the match
  for (size_t i = 0; i < m_all.size(); ++i) {
    if (!m_roots[i]) {
      Logs::LogWarning(Logs::Cat::GAMEPLAY, "Trying to destroy pawn gameobject but it was already destroyed.");
    } else if (!m_all[i]) {
      Logs::LogError(Logs::Cat::GAMEPLAY, "Pawn was not removed from m_pawnNetworkComponentByNetworkId.");
    } else if (!m_all[i]->PawnProto()) {
      Logs::LogError(Logs::Cat::GAMEPLAY, "Null pawn in m_AllPlayersList.");
    }
    Destroy(m_roots[i]);
  }
  for (const auto& [networkId, drone] : m_drones) {
    if (drone) Destroy(drone->GetNode());
  }
  *this = {};
}

bool MatchPawns::Has(const PawnProto& pawn) const {
  const Ref<ProtoNetworkComponent> component = Find(pawn.NetworkID());
  return component && component->PawnProto() == &pawn;
}

Ref<ProtoNetworkComponent> MatchPawns::Find(uint32_t networkId) const {
  const auto found = m_byNetworkId.find(networkId);
  return found == m_byNetworkId.end() ? nullptr : found->second;
}

Ref<DroneNetworkComponent> MatchPawns::FindDrone(uint32_t networkId) const {
  const auto found = m_drones.find(networkId);
  return found == m_drones.end() ? nullptr : found->second;
}

PawnProto* MatchPawns::FindActive(uint8_t playerID) const {
  return FindIf(m_active, [&](const PawnProto& pawn) { return pawn.PlayerID() == playerID; });
}

PawnProto* MatchPawns::FindActive(const Node& visual) const {
  return FindIf(m_active, [&](const PawnProto& pawn) { return pawn.ProtoBB().CurrentProtoVisual() == &visual; });
}

CachedPlayers MatchPawns::PlayersByNetworkId() const {
  CachedPlayers players;
  for (const auto& [networkId, component] : m_byNetworkId) {
    const PawnProto* pawn = component ? component->PawnProto() : nullptr;
    if (!pawn) continue;
    players[networkId] = {pawn->GetName(), component->Descriptor()->m_PawnWeaponClass, pawn->ProtoBB().m_SelectedSkin};
  }
  return players;
}

}  // namespace Zanter
