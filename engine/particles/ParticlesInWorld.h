#pragma once
#include <vector>

namespace Engine {

class Particles;
class World;

/// Lets the particles of a world go on, in `Moment::Effects`.
class ParticlesInWorld {
public:
  explicit ParticlesInWorld(World& world);
  static ParticlesInWorld& Of(World& world);

  void Add(Particles& particles) { m_all.push_back(&particles); }
  void Remove(Particles& particles) { std::erase(m_all, &particles); }

private:
  void Update();

  World& m_world;
  std::vector<Particles*> m_all;  // those that are on
};

}  // namespace Engine
