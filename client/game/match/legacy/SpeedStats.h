#pragma once
#include "engine/object/Object.h"

#include <limits>
#include <vector>

namespace Zanter {
using namespace Engine;

class PlayerBHV;

/// Records the speed of a PlayerBHV (a player of the ball mode) in km/h: the minimum and maximum of all frames, and one
/// sample per second.
class SpeedStats {
public:
  /// `maxGameLength` is in seconds. If it is the largest integer (no time limit), nothing is recorded.
  void Start(const Ref<PlayerBHV>& player, int32_t maxGameLength);
  void Update(float frameTime);
  void Stop() { m_isStarted = false; }

  float Min() const { return m_min; }
  float Max() const { return m_max; }
  // NaN if there are no samples.
  float GameAvg() const;
  float STDDev() const;

private:
  std::vector<float> m_samples;
  size_t m_maxSamples = 0;
  float m_sinceSample = 0;
  float m_min = std::numeric_limits<float>::max(), m_max = std::numeric_limits<float>::lowest();
  Ref<PlayerBHV> m_player;
  bool m_isStarted = false;
};

}  // namespace Zanter
