#include "server/Pickups.h"

#include "client/match/arena/TriggerZone.h"
#include "server/ArenaPlan.h"
#include "server/Lineup.h"

#include <algorithm>

namespace Zanter::Server {

Pickups::Pickups(const ArenaPlan& arena, const Lineup& lineup) : m_lineup(lineup) {
  if (!arena.Scene()) return;
  for (const Ref<Pickable>& thing : arena.Scene()->FindAll<Pickable>()) {
    m_pickups.push_back({*thing, m_areas.Add(thing->GetNode())});
  }
}

void Pickups::Play(float seconds) {
  for (Pickup& pickup : m_pickups) {
    bool& isThere = pickup.m_thing.NetworkedProperties().m_IsActive;
    pickup.m_missing = isThere ? 0 : pickup.m_missing + seconds;
    isThere |= pickup.m_missing >= pickup.m_thing.Cooldown();
  }
  for (const auto& pawn : m_lineup.Pawns()) {
    const std::vector<ColliderId>& areas = m_areas.At(pawn->m_position);
    for (Pickup& pickup : m_pickups) {
      if (std::ranges::count(areas, pickup.m_area)) pickup.m_thing.NetworkedProperties().m_IsActive = false;
    }
  }
}

}  // namespace Zanter::Server
