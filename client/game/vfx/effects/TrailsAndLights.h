#pragma once
#include "engine/object/Node.h"

namespace Engine {
class Light;
class Trail;
}  // namespace Engine

namespace Zanter {
using namespace Engine;

/// The trails and lights of an effect, which come and go with its particles.
class TrailsAndLights {
public:
  /// Those of the whole tree, with the times that they have now.
  void Collect(const Node& effect);
  void Start() const;
  /// What is left of the trails lasts so many seconds; below 0, as long as before.
  void Stop(float trailEndTime) const;
  bool IsEmitting() const;

private:
  std::vector<Ref<Engine::Trail>> m_childrenTrailRenderers;
  std::vector<float> m_defaultStartTime;  // the seconds of each trail
  std::vector<Ref<Light>> m_childrenLights;
};

}  // namespace Zanter
