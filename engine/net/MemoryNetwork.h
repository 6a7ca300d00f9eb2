#pragma once
#include "engine/net/ITransport.h"
#include "engine/world/Clock.h"

namespace Engine {

/// How well a line works. Times are in seconds, shares from 0 to 1.
struct LinkConditions {
  double m_latency = 0;  // one way
  double m_jitter = 0;   // up to so much longer
  double m_loss = 0;     // of packets; 1 cuts the line
  double m_reorder = 0;  // unreliable frames that are held back until the next ones have overtaken them
  double m_doubled = 0;  // unreliable frames that come twice
};

/// A network for tests: any number of ends in one process, on a given clock. The same seed and the same calls give the
/// same traffic. All of it belongs to one thread.
class MemoryNetwork : public INetwork {
public:
  explicit MemoryNetwork(const Clock& clock, uint32_t seed = 1);
  ~MemoryNetwork() override;

  /// Holds for what is sent from now on.
  void SetQuality(const LinkConditions&);

  std::unique_ptr<ITransport> NewTransport() override;
  /// A server that lives as long as the network.
  ITransport& Listen(uint16_t port);

private:
  class Wires;
  class End;
  std::shared_ptr<Wires> m_wires;
  std::vector<std::unique_ptr<ITransport>> m_servers;
};

}  // namespace Engine
