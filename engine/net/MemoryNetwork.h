#pragma once
#include "engine/net/ITransport.h"
#include "engine/world/Clock.h"

namespace Engine {

/// The quality of a simulated connection. Times are in seconds, shares from 0 to 1.
struct LinkConditions {
  double m_latency = 0;     // one way
  double m_jitter = 0;      // largest random delay in addition
  double m_loss = 0;        // share of packets that are lost; 1 loses all
  double m_reorder = 0;     // share of unreliable frames that later ones overtake
  double m_duplicated = 0;  // share of unreliable frames that arrive twice
};

/// A simulated network for tests: any number of transports in one process, timed by a given clock. The same seed and
/// the same calls produce the same traffic. Not thread-safe.
class MemoryNetwork : public INetwork {
public:
  explicit MemoryNetwork(const Clock& clock, uint32_t seed = 1);
  ~MemoryNetwork() override;

  /// Sets the quality for everything that is sent from now on.
  void SetQuality(const LinkConditions&);

  std::unique_ptr<ITransport> NewTransport() override;
  /// Returns a new server on a port. The network owns it.
  ITransport& Listen(uint16_t port);

private:
  class Router;
  class End;
  std::shared_ptr<Router> m_router;
  std::vector<std::unique_ptr<ITransport>> m_servers;
};

}  // namespace Engine
