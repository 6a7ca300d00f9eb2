#pragma once
#include "engine/data/NameId.h"

namespace Engine {

/// Where a layer of a graph is.
struct AnimationState {
  int m_layer = 0;
  NameId m_id{0u};     // the state's name
  float m_length = 0;  // seconds
  bool m_loops = false;
  float m_time = 0;           // in lengths; it runs on beyond 1
  float m_weight = 1;         // for a timed call: how much its clip has to say within the layer
  float m_largestWeight = 1;  // the same of the state's heaviest clip
};

}  // namespace Engine
