#pragma once
#include "engine/net/ITransport.h"
#include "engine/world/Clock.h"

namespace Engine {

/// Creates transports over UDP sockets. Each transport has a thread that keeps its connections alive while `Deliver`
/// isn't called. As long as it is called regularly, frames are handled without changing threads.
class UdpNetwork : public INetwork {
public:
  /// `clock` measures the handshake's timeouts, and how long the other end has been silent. The UDP connection itself
  /// always uses real time.
  explicit UdpNetwork(const Clock& clock) : m_clock(clock) {}
  std::unique_ptr<ITransport> NewTransport() override;

private:
  const Clock& m_clock;
};

}  // namespace Engine
