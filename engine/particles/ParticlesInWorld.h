#pragma once
#include <vector>

namespace Engine {

class Particles;
class World;

/// Updates the particles of a world, in FramePhase::Effects.
class ParticlesInWorld {
public:
  explicit ParticlesInWorld(World& world);
  static ParticlesInWorld& Of(World& world);

  void Add(Particles& particles) { m_all.push_back(&particles); }
  void Remove(Particles& particles) { std::erase(m_all, &particles); }

private:
  void Update();

  World& m_world;
  std::vector<Particles*> m_all;  // enabled ones
};

}  // namespace Engine
