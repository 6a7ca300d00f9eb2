// A 100-byte frame to a server on 127.0.0.1 and back, both ends in one thread, each with its keeper behind it.
#include "engine/net/UdpNetwork.h"

#include <benchmark/benchmark.h>

namespace {

using namespace Engine;

void RoundTrip(benchmark::State& state, Delivery delivery) {
  SystemClock clock;
  UdpNetwork network(clock);
  const auto server = network.NewTransport(), client = network.NewTransport();
  int arrived = 0;
  server->Events().Add(Bind(&server, [&](const NetEvent& e) {
    if (e.m_kind == NetEvent::Joined) server->Challenge(e.m_peer, {});
    if (e.m_kind == NetEvent::Answered) server->Accept(e.m_peer);
    if (e.m_kind == NetEvent::Frame) server->Send(e.m_peer, e.m_group, e.m_bytes, delivery);
  }));
  client->Events().Add(Bind(&client, [&](const NetEvent& e) {
    if (e.m_kind == NetEvent::Challenged) client->Answer({});
    if (e.m_kind == NetEvent::Frame && e.m_bytes.size() == 100) ++arrived;
  }));
  server->Host({Address::ThisMachine, 0});
  client->Connect(server->Local());
  while (!client->IsConnected()) server->Deliver(), client->Deliver();

  const Buffer bytes(100);
  int sent = 0;
  for (auto _ : state) {
    client->Send(ServerPeer, 10001, bytes, delivery);
    ++sent;
    for (int tries = 0; arrived < sent && tries < 100'000; ++tries) server->Deliver(), client->Deliver();
    if (arrived < sent) return state.SkipWithError("lost");
  }
}
BENCHMARK_CAPTURE(RoundTrip, Loose, Delivery::Loose);
BENCHMARK_CAPTURE(RoundTrip, Ordered, Delivery::Ordered);

}  // namespace

BENCHMARK_MAIN();
