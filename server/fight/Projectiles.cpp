#include "server/fight/Projectiles.h"

#include "shared/abilities/system/BaseAbility.h"

#include <algorithm>

namespace Zanter::Server {

void Projectiles::Prepare(const RuntimeProjectilePoolSettings& sizes) {
  size_t count = 0;
  for (size_t kind = 0; kind < ProjectilePoolCount; ++kind) {
    for (int slot = 0; slot < sizes.m_RuntimePoolSizes[kind].InitialSize(); ++slot, ++count) {
      Projectile& added = *m_slots[kind].emplace_back(Projectile::Make(ProjectilePoolID(kind)));
      added.State().m_NetworkId = ProjectileNetworkId(ProjectilePoolID(kind), slot);
    }
  }
  m_launches.reserve(count);
  m_hitSkaters.reserve(count);
  m_stops.reserve(count);
}

void Projectiles::AddStatesTo(std::vector<INetworkedState*>& states) const {
  for (const auto& slots : m_slots) {
    for (const auto& slot : slots) states.push_back(&slot->State());
  }
}

size_t Projectiles::ActiveCount() const {
  size_t count = 0;
  for (const auto& slots : m_slots) count += size_t(std::ranges::count_if(slots, &Projectile::IsActive));
  return count;
}

void Projectiles::Tick(Contacts& contacts) {
  const Projectile::Context context{contacts.GetSimulation(), contacts, *this};
  m_hitSkaters.clear();
  for (const Launch& launch : m_launches) Begin(launch, context);
  m_launches.clear();
  for (const auto& slots : m_slots) {
    for (const auto& slot : slots) {
      if (slot->IsActive()) slot->Tick(context);
    }
  }
  PlayStops(context.m_simulation.CommandTime().TickInterval());
}

void Projectiles::Begin(const Launch& launch, const Projectile::Context& context) {
  const ProjectilePoolID kind = launch.m_data->GetPoolID();
  const auto& slots = m_slots[size_t(kind)];
  if (slots.empty()) return;
  const auto findOldest = [&] {  // free slots come before those in use
    return std::ranges::min_element(slots, {},
                                    [](const auto& slot) { return std::pair(slot->IsActive(), slot->Since()); });
  };
  const auto taken = findOldest();
  if ((*taken)->IsActive()) (*taken)->End(context);  // happens only if this kind has a single slot
  (*taken)->Begin(launch, ProjectileHandle(kind, int32_t(taken - slots.begin())), context);
  if (const auto next = findOldest(); next != taken && (*next)->IsActive()) (*next)->End(context);
}

SkaterSet& Projectiles::SkatersHitThisTickBy(const BaseProjectileData& data) {
  const auto found = std::ranges::find(m_hitSkaters, &data, [](const auto& entry) { return entry.first; });
  return found != m_hitSkaters.end() ? found->second : m_hitSkaters.emplace_back(&data, SkaterSet()).second;
}

void Projectiles::PlayStops(float seconds) {
  for (Stop& stop : m_stops) {
    stop.m_seconds -= seconds;
    BaseAbility* run = stop.m_skater->Abilities().FindActiveAbility(stop.m_reaction);
    if (stop.m_seconds <= 0 && run && run->StartTick() == stop.m_startTick) run->MarkForStop();
  }
  std::erase_if(m_stops, [](const Stop& stop) { return stop.m_seconds <= 0; });
}

}  // namespace Zanter::Server
