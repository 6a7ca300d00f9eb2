#pragma once
#include "engine/object/Node.h"

namespace Engine {
class Light;
class Trail;
}  // namespace Engine

namespace Zanter {
using namespace Engine;

/// Starts and stops the trails and lights of an effect together with its particles.
class TrailsAndLights {
public:
  /// Collects the trails and lights below the node, and stores the current duration of each trail.
  void Collect(const Node& effect);
  void Start() const;
  /// Stops emitting. Existing trails disappear within `trailEndTime` seconds, or keep their own duration if it is
  /// negative.
  void Stop(float trailEndTime) const;
  bool IsEmitting() const;

private:
  std::vector<Ref<Engine::Trail>> m_childrenTrailRenderers;
  std::vector<float> m_defaultStartTime;  // duration of each trail in seconds
  std::vector<Ref<Light>> m_childrenLights;
};

}  // namespace Zanter
