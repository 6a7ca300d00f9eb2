#pragma once
#include "engine/data/NameId.h"

namespace Engine {

/// The state that a layer of a graph is playing.
struct AnimationState {
  int m_layer = 0;
  NameId m_id{0u};     // name of the state
  float m_length = 0;  // in seconds
  bool m_loops = false;
  float m_time = 0;           // multiple of the length; continues beyond 1
  float m_weight = 1;         // during a timed call: the weight of its clip within the layer
  float m_largestWeight = 1;  // during a timed call: the largest weight of the state's clips
};

}  // namespace Engine
