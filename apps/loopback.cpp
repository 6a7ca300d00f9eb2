// The shortest example of the messaging transport: a server and a client in one process, connected by a network in
// memory. With a UdpNetwork instead, the same code talks to another machine.
#include "engine/net/MemoryNetwork.h"

#include <cstdio>

using namespace Engine;

int main() {
  SteppedClock clock;
  MemoryNetwork network(clock);
  network.SetQuality({.m_latency = 0.04, .m_jitter = 0.01, .m_loss = 0.1});

  ITransport& server = network.Listen(7777);
  server.Events().Add(Bind(&server, [&](const NetEvent& e) {
    if (e.m_kind == NetEvent::Joined) server.Challenge(e.m_peer, Buffer{'w', 'h', 'o', '?'});
    if (e.m_kind == NetEvent::Responded) server.Accept(e.m_peer);
    if (e.m_kind == NetEvent::Frame) server.Send(e.m_peer, e.m_group, e.m_bytes, Delivery::Reliable);
    if (e.m_kind == NetEvent::Disconnected) std::printf("%.2f s  server: client %u has left\n", clock.Now(), e.m_peer);
  }));

  const std::unique_ptr<ITransport> client = network.NewTransport();
  client->Events().Add(Bind(&client, [&](const NetEvent& e) {
    if (e.m_kind == NetEvent::Challenged) client->Respond(Buffer{'m', 'e'});
    if (e.m_kind == NetEvent::Accepted) std::printf("%.2f s  client: I am number %u\n", clock.Now(), client->Self());
    if (e.m_kind == NetEvent::Frame) std::printf("%.2f s  client: number %u is back\n", clock.Now(), e.m_bytes[0]);
  }));
  client->Connect({Address::Loopback, 7777});

  uint8_t sent = 0;
  for (int tick = 0; tick < 120; ++tick) {  // two seconds of game time, which pass immediately
    if (client->IsConnected() && tick % 10 == 0) client->Send(ServerPeer, 10001, Buffer{++sent}, Delivery::Reliable);
    if (tick == 100) client->Disconnect(ServerPeer);
    server.Deliver();
    client->Deliver();
    clock.Advance(1.0 / 60);
  }
}
