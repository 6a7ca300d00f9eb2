// Sends a frame of 100 bytes to a server on 127.0.0.1 and back. Both ends are used by one thread, and each has its own
// background thread.
#include "engine/data/AesGcm.h"
#include "engine/net/UdpNetwork.h"

#include <benchmark/benchmark.h>
#include <cstring>

namespace {

using namespace Engine;

/// What a connection does with its frames: either nothing, or encryption with a nonce in front of each frame.
class Packing {
public:
  explicit Packing(bool seals) : m_seals(seals) {}

  Bytes Pack(Bytes plain) {
    if (!m_seals) return plain;
    std::memcpy(m_packed.data(), &++m_count, 8);
    m_packed.resize(NonceSize + plain.size() + AesGcm::TagSize);
    m_cipher.Seal(Bytes(m_packed).first(NonceSize), {}, plain, std::span(m_packed).subspan(NonceSize));
    return m_packed;
  }
  Bytes Unpack(Bytes packed) {
    if (!m_seals) return packed;
    m_plain.resize(packed.size() - NonceSize - AesGcm::TagSize);
    return m_cipher.Open(packed.first(NonceSize), {}, packed.subspan(NonceSize), m_plain) ? Bytes(m_plain) : Bytes();
  }

private:
  static constexpr size_t NonceSize = 12;
  const bool m_seals;
  AesGcm m_cipher = *AesGcm::Make(Buffer(32, 1));
  uint64_t m_count = 0;
  Buffer m_packed = Buffer(NonceSize), m_plain;
};

void RoundTrip(benchmark::State& state, Delivery delivery, bool sealed) {
  SystemClock clock;
  UdpNetwork network(clock);
  const auto server = network.NewTransport(), client = network.NewTransport();
  Packing servers(sealed), clients(sealed);
  int arrived = 0;
  server->Events().Add(Bind(&server, [&](const NetEvent& e) {
    if (e.m_kind == NetEvent::Joined) server->Challenge(e.m_peer, {});
    if (e.m_kind == NetEvent::Responded) server->Accept(e.m_peer);
    if (e.m_kind == NetEvent::Frame)
      server->Send(e.m_peer, e.m_group, servers.Pack(servers.Unpack(e.m_bytes)), delivery);
  }));
  client->Events().Add(Bind(&client, [&](const NetEvent& e) {
    if (e.m_kind == NetEvent::Challenged) client->Respond({});
    if (e.m_kind == NetEvent::Frame && clients.Unpack(e.m_bytes).size() == 100) ++arrived;
  }));
  server->Host({Address::Loopback, 0});
  client->Connect(server->Local());
  while (!client->IsConnected()) server->Deliver(), client->Deliver();

  const Buffer bytes(100);
  int sent = 0;
  for (auto _ : state) {
    client->Send(ServerPeer, 10001, clients.Pack(bytes), delivery);
    ++sent;
    for (int tries = 0; arrived < sent && tries < 100'000; ++tries) server->Deliver(), client->Deliver();
    if (arrived < sent) return state.SkipWithError("lost");
  }
}
BENCHMARK_CAPTURE(RoundTrip, Unreliable, Delivery::Unreliable, false);
BENCHMARK_CAPTURE(RoundTrip, Reliable, Delivery::Reliable, false);
BENCHMARK_CAPTURE(RoundTrip, OrderedAndSealed, Delivery::Reliable, true);

}  // namespace

BENCHMARK_MAIN();
