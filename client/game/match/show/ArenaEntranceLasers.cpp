#include "client/game/match/show/ArenaEntranceLasers.h"

#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "engine/particles/Particles.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void ArenaEntranceLasers::Describe(Schema<ArenaEntranceLasers>& schema) {
  using T = ArenaEntranceLasers;
  schema.Fields<&T::m_laserType, &T::m_spawnPoints, &T::m_laserPrefab>();
  schema.Calls<&T::Init, &T::SetAllActive, &T::ClearLasers, &T::ClearLasersDelayed>();
}

void ArenaEntranceLasers::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  Init();
}

void ArenaEntranceLasers::Init() {
  for (const Ref<Node>& point : m_spawnPoints) {
    const Ref<Particles> laser = GetWorld().Instantiate(m_laserPrefab, {.m_parent = point});
    laser->GetNode().SetActive(false);
    laser->GetNode().SetName(point->Name() + "_VFX");
    m_laserInstances.push_back(laser);
  }
}

ArenaEntranceLasers::Lasers ArenaEntranceLasers::Select(LaserType type, Names names) const {
  if (type == LaserType::Specific) return FindLasersByNameFilter(names);
  return type == LaserType::All || type == m_laserType ? m_laserInstances : Lasers();
}

ArenaEntranceLasers::Lasers ArenaEntranceLasers::FindLasersByNameFilter(Names names) const {
  Lasers found;
  for (const std::string& name : names) {
    const auto laser = std::ranges::find_if(
        m_laserInstances, [&](const Ref<Particles>& each) { return each->GetNode().Name().starts_with(name); });
    if (laser != m_laserInstances.end()) found.push_back(*laser);
  }
  return found;
}

void ArenaEntranceLasers::SetLaserActive(bool active, const Lasers& lasers) {
  for (const Ref<Particles>& laser : lasers) laser->GetNode().SetActive(active);
}

void ArenaEntranceLasers::ClearLasers() {
  for (const Ref<Particles>& laser : std::exchange(m_laserInstances, {})) {
    if (laser) Destroy(laser->GetNode());
  }
}

void ArenaEntranceLasers::ClearLasersDelayed(float delay) {
  for (const Ref<Particles>& laser : m_laserInstances) laser->Stop();
  if (delay <= 0) return ClearLasers();
  After(delay, Bind<&ArenaEntranceLasers::ClearLasers>(this));
}

void ArenaEntranceLasersTeamColor::Describe(Schema<ArenaEntranceLasersTeamColor>& schema) {
  schema.Calls<&ArenaEntranceLasersTeamColor::ChangeColorOfAll>();
}

void ArenaEntranceLasersTeamColor::ChangeColor(LaserType type, Names names, uint8_t teamId) {
  SetLaserColor(CustomizationUtilities::RetrieveTeamColor(teamId), Select(type, names));
}

void ArenaEntranceLasersTeamColor::SetLaserColor(Colour colour, const Ref<Particles>& laser) {
  laser->SetColour(colour);
}

void ArenaEntranceLasersTeamColor::SetLaserColor(Colour colour, const Lasers& lasers) {
  for (const Ref<Particles>& laser : lasers) SetLaserColor(colour, laser);
}

}  // namespace Zanter
