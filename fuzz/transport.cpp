// Simulates two hostile clients or a hostile server, which send arbitrary frames in any order to a transport.
#include "tests/engine/net/ScriptedWire.h"

using namespace Engine;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  if (!size) return 0;
  const bool hosting = data[0] & 1;
  SteppedClock clock;
  ScriptedWire wire(clock);
  wire.Events().Add(Bind(&wire, [&](const NetEvent& e) {
    if (e.m_kind == NetEvent::Frame && !wire.IsConnected(e.m_peer)) std::abort();
    if (e.m_kind == NetEvent::Joined) wire.Challenge(e.m_peer, {});
    if (e.m_kind == NetEvent::Challenged) wire.Respond({});
    if (e.m_kind == NetEvent::Responded) wire.Accept(e.m_peer);
  }));
  hosting ? wire.Host({}, 30) : wire.Connect({}, {});
  wire.Link(1);
  if (hosting) wire.Link(2);
  for (size_t at = 1; at < size;) {
    const size_t length = std::min<size_t>(data[at] >> 1, size - at - 1);
    wire.Receive(1 + (data[at] & 1), {data + at + 1, length});
    at += 1 + length;
  }
  return 0;
}
