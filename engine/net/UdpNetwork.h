#pragma once
#include "engine/net/ITransport.h"
#include "engine/world/Clock.h"

namespace Engine {

/// Transports over UDP sockets. Each has a thread that keeps its connections alive while nobody calls `Deliver`; as
/// long as somebody does, no frame has to change threads.
class UdpNetwork : public INetwork {
public:
  /// The clock times the handshake; the wire itself runs in real time.
  explicit UdpNetwork(const Clock& clock) : m_clock(clock) {}
  std::unique_ptr<ITransport> NewTransport() override;

private:
  const Clock& m_clock;
};

}  // namespace Engine
