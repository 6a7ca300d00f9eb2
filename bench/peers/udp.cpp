// A 100-byte packet to a server on 127.0.0.1 and back, both ends in one thread.
#include <arpa/inet.h>
#include <benchmark/benchmark.h>
#include <enet/enet.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

// The lower limit: two plain sockets and four system calls.
void PlainSockets_RoundTrip(benchmark::State& state) {
  int fd[2];
  sockaddr_in at[2]{};
  for (int i = 0; i < 2; ++i) {
    fd[i] = socket(AF_INET, SOCK_DGRAM, 0);
    at[i].sin_family = AF_INET;
    at[i].sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof at[i];
    bind(fd[i], reinterpret_cast<sockaddr*>(&at[i]), size);
    getsockname(fd[i], reinterpret_cast<sockaddr*>(&at[i]), &size);
  }
  char data[100] = {};
  for (auto _ : state) {
    for (int i = 0; i < 2; ++i) {
      sendto(fd[i], data, sizeof data, 0, reinterpret_cast<sockaddr*>(&at[1 - i]), sizeof at[0]);
      if (recv(fd[1 - i], data, sizeof data, 0) != sizeof data) state.SkipWithError("lost");
    }
  }
  close(fd[0]);
  close(fd[1]);
}
BENCHMARK(PlainSockets_RoundTrip);

ENetPacket* await(ENetHost* host, benchmark::State& state) {
  ENetEvent event;
  for (int tries = 0; tries < 100000; ++tries)
    if (enet_host_service(host, &event, 0) > 0 && event.type == ENET_EVENT_TYPE_RECEIVE) return event.packet;
  state.SkipWithError("lost");
  return nullptr;
}

void roundTrip(benchmark::State& state, uint32_t flags) {
  enet_initialize();
  ENetAddress address;
  enet_address_set_host_ip(&address, "127.0.0.1");
  address.port = 47123;
  ENetHost* server = enet_host_create(&address, 4, 2, 0, 0);
  ENetHost* client = enet_host_create(nullptr, 1, 2, 0, 0);
  if (!server || !client) return state.SkipWithError("no host");
  ENetPeer* peer = enet_host_connect(client, &address, 2, 0);
  ENetPeer* back = nullptr;
  for (ENetEvent event; !back || peer->state != ENET_PEER_STATE_CONNECTED;) {
    if (enet_host_service(server, &event, 1) > 0 && event.type == ENET_EVENT_TYPE_CONNECT) back = event.peer;
    enet_host_service(client, &event, 1);
  }
  char data[100] = {};
  auto send = [&](ENetHost* host, ENetPeer* to) {
    enet_peer_send(to, 0, enet_packet_create(data, sizeof data, flags));
    enet_host_flush(host);
  };
  for (auto _ : state) {
    send(client, peer);
    ENetPacket* there = await(server, state);
    if (!there) break;
    enet_packet_destroy(there);
    send(server, back);
    ENetPacket* here = await(client, state);
    if (!here) break;
    enet_packet_destroy(here);
  }
  enet_host_destroy(client);
  enet_host_destroy(server);
}
BENCHMARK_CAPTURE(roundTrip, unsequenced, ENET_PACKET_FLAG_UNSEQUENCED)->Name("ENet_RoundTrip_Unreliable");
BENCHMARK_CAPTURE(roundTrip, reliable, ENET_PACKET_FLAG_RELIABLE)->Name("ENet_RoundTrip_Reliable");

}  // namespace
