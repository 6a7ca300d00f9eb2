#pragma once
#include "engine/object/Object.h"

#include <limits>
#include <vector>

namespace Zanter {
using namespace Engine;

class PlayerBHV;

/// Records how fast a player skates, in km/h: the extremes of all frames, and one sample for each second.
class SpeedStats {
public:
  /// A game without an end, whose length is the largest integer, isn't recorded. In seconds.
  void Start(const Ref<PlayerBHV>& player, int32_t maxGameLength);
  void Update(float frameTime);
  void Stop() { m_isStarted = false; }

  float Min() const { return m_min; }
  float Max() const { return m_max; }
  // Not a number without samples.
  float GameAvg() const;
  float STDDev() const;

private:
  std::vector<float> m_samples;
  size_t m_mostSamples = 0;
  float m_sinceSample = 0;
  float m_min = std::numeric_limits<float>::max(), m_max = std::numeric_limits<float>::lowest();
  Ref<PlayerBHV> m_player;
  bool m_isStarted = false;
};

}  // namespace Zanter
