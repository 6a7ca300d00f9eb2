#include "server/Pickups.h"

#include "server/ArenaPlan.h"
#include "server/Simulation.h"
#include "shared/abilities/data/BaseAbilityData.h"
#include "shared/match/arena/TriggerZone.h"

#include <algorithm>

namespace Zanter::Server {

bool& Pickups::Pickup::IsThere() const { return m_thing.NetworkedProperties().m_IsActive; }
bool Pickups::Pickup::Heals() const { return HasAny(m_thing.TargetType(), GameModeItemType::HealthPickup); }

Pickups::Pickups(const ArenaPlan& arena) {
  if (!arena.Scene()) return;
  for (const Ref<Pickable>& thing : arena.Scene()->FindAll<Pickable>()) {
    m_pickups.push_back({*thing, m_areas.Add(thing->GetNode())});
  }
}

void Pickups::Tick(Simulation& simulation) {
  for (Pickup& pickup : m_pickups) {
    pickup.m_missing = pickup.IsThere() ? 0 : pickup.m_missing + simulation.CommandTime().TickInterval();
    pickup.IsThere() |= pickup.m_missing >= pickup.m_thing.Cooldown();
  }
  for (const Skater& skater : simulation.Skaters()) {
    if (skater.Pawn().IsDeadOrSuspended()) continue;
    const std::vector<ColliderId>& areas = m_areas.At(skater.Position());
    for (const Pickup& pickup : m_pickups) {
      if (!pickup.IsThere() || !std::ranges::count(areas, pickup.m_area)) continue;
      if (pickup.Heals() && skater.HealthRatio() >= 1) continue;
      pickup.IsThere() = false;
      if (const Ref<BaseAbilityData> ability = pickup.m_thing.ZoneAbility())
        skater.Abilities().StartAbility(ability.Get());
    }
  }
}

std::optional<Vec3> Pickups::FindHealth(Vec3 from) const {
  std::optional<Vec3> nearest;
  for (const Pickup& pickup : m_pickups) {
    if (!pickup.IsThere() || !pickup.Heals()) continue;
    const Vec3 position = pickup.m_thing.GetNode().Position();
    if (!nearest || Distance(from, position) < Distance(from, *nearest)) nearest = position;
  }
  return nearest;
}

}  // namespace Zanter::Server
