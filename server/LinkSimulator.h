#pragma once
#include "engine/math/Random.h"
#include "engine/net/MemoryNetwork.h"

#include <map>

namespace Zanter::Server {
using namespace Engine;

/// Simulates one direction of bad connections: the transport's frames are delayed, lost, duplicated or reordered.
/// Reliable frames only arrive late. By default, all frames are passed on immediately.
class LinkSimulator {
public:
  /// Called for each frame that arrives, possibly within Send.
  using Arrival = Callback<void(const NetEvent& frame, Delivery delivery)>;
  LinkSimulator(const Clock& clock, uint64_t seed, const Arrival& arrival)
      : m_clock(clock), m_random(seed), m_arrival(arrival) {}

  void SetQuality(const LinkConditions& quality) { m_quality = quality; }
  void Send(const NetEvent& frame, Delivery delivery);
  /// Passes on the frames that are due.
  void Deliver();

private:
  struct Frame {
    NetEvent m_frame;  // m_bytes below holds its data
    Buffer m_bytes;
    Delivery m_delivery;
  };
  void Send(const NetEvent& frame, Delivery delivery, double delay);
  bool Happens(double probability) { return double(m_random.Float()) < probability; }

  const Clock& m_clock;
  Random m_random;
  Arrival m_arrival;
  LinkConditions m_quality;
  std::multimap<double, Frame> m_frames;  // the key is the time at which the frame is due
  double m_lastReliable = 0;
};

}  // namespace Zanter::Server
