#include "server/Pickups.h"

#include "server/ArenaPlan.h"
#include "server/Simulation.h"
#include "shared/abilities/data/BaseAbilityData.h"
#include "shared/match/arena/TriggerZone.h"

#include <algorithm>

namespace Zanter::Server {

bool Pickups::Pickup::IsAvailable() const { return m_pickable.NetworkedProperties().m_IsActive; }
void Pickups::Pickup::SetAvailable(bool isAvailable) const {
  m_pickable.NetworkedProperties().m_IsActive = isAvailable;
}
bool Pickups::Pickup::Heals() const { return HasAny(m_pickable.TargetType(), GameModeItemType::HealthPickup); }

Pickups::Pickups(const ArenaPlan& arena) {
  if (!arena.Scene()) return;
  for (const Ref<Pickable>& pickable : arena.Scene()->FindAll<Pickable>()) {
    m_pickups.push_back({*pickable, m_volumes.Add(pickable->GetNode())});
  }
}

void Pickups::Tick(Simulation& simulation) {
  for (Pickup& pickup : m_pickups) {
    pickup.m_sinceTaken = pickup.IsAvailable() ? 0 : pickup.m_sinceTaken + simulation.CommandTime().TickInterval();
    if (pickup.m_sinceTaken < pickup.m_pickable.Cooldown()) continue;
    pickup.SetAvailable(true);
    pickup.m_sinceTaken = 0;  // because somebody may take it in this tick
  }
  for (const Skater& skater : simulation.Skaters()) {
    if (skater.Pawn().IsDeadOrSuspended()) continue;
    const std::vector<ColliderId>& volumes = m_volumes.Containing(skater.Position());
    for (const Pickup& pickup : m_pickups) {
      if (!pickup.IsAvailable() || !std::ranges::count(volumes, pickup.m_volume)) continue;
      if (pickup.Heals() && skater.HealthRatio() >= 1) continue;
      pickup.SetAvailable(false);
      if (const Ref<BaseAbilityData> ability = pickup.m_pickable.ZoneAbility())
        skater.Abilities().StartAbility(ability.Get());
    }
  }
}

std::optional<Vec3> Pickups::FindHealth(Vec3 from) const {
  std::optional<Vec3> nearest;
  for (const Pickup& pickup : m_pickups) {
    if (!pickup.IsAvailable() || !pickup.Heals()) continue;
    const Vec3 position = pickup.m_pickable.GetNode().Position();
    if (!nearest || Distance(from, position) < Distance(from, *nearest)) nearest = position;
  }
  return nearest;
}

}  // namespace Zanter::Server
