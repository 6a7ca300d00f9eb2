#include "engine/particles/ParticlesInWorld.h"

#include "engine/particles/Particles.h"
#include "engine/world/World.h"

namespace Engine {

ParticlesInWorld::ParticlesInWorld(World& world) : m_world(world) {
  m_world.At(FramePhase::Effects).Add(Bind<&ParticlesInWorld::Update>(this));
}

ParticlesInWorld& ParticlesInWorld::Of(World& world) {
  if (ParticlesInWorld* there = world.Get<ParticlesInWorld>()) return *there;
  return world.Provide(std::make_shared<ParticlesInWorld>(world));
}

void ParticlesInWorld::Update() {
  const float seconds = m_world.GetTime().Delta();
  for (size_t i = 0; seconds > 0 && i < m_all.size(); ++i) m_all[i]->AdvanceFrame(seconds);
}

}  // namespace Engine
