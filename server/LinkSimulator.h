#pragma once
#include "engine/math/Random.h"
#include "engine/net/MemoryNetwork.h"

#include <map>

namespace Zanter::Server {
using namespace Engine;

/// One direction of a line that can be made bad: game frames are late, get lost, come twice or overtake each other. As
/// long as nobody asks for that, they arrive as they were sent.
class LinkSimulator {
public:
  using Arrival = Call<void(const NetEvent& frame, Delivery delivery)>;
  LinkSimulator(const Clock& clock, uint64_t seed, const Arrival& arrival)
      : m_clock(clock), m_random(seed), m_arrival(arrival) {}

  void SetQuality(const LinkConditions& quality) { m_quality = quality; }
  void Carry(const NetEvent& frame, Delivery delivery);
  /// Lets arrive what is due.
  void Deliver();

private:
  struct Frame {
    NetEvent m_frame;  // its bytes are those below
    Buffer m_bytes;
    Delivery m_delivery;
  };
  void Carry(const NetEvent& frame, Delivery delivery, double delay);
  bool Happens(double share) { return double(m_random.Float()) < share; }

  const Clock& m_clock;
  Random m_random;
  Arrival m_arrival;
  LinkConditions m_quality;
  std::multimap<double, Frame> m_frames;  // by the time at which they are due
  double m_lastReliable = 0;
};

}  // namespace Zanter::Server
