#include "engine/net/UdpNetwork.h"
#include "server/GameServer.h"
#include "tests/common/ServerContent.h"
#include "tests/server/TestClient.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <deque>

using namespace Zanter;
using namespace Zanter::Server;

namespace {

/// A proxy between one client and the server. With each datagram of the client, it also sends others: modified copies,
/// old datagrams and random bytes.
class Saboteur {
public:
  Saboteur(uint16_t serverPort, Random& random) : m_random(random) {
    m_server.sin_port = htons(serverPort);
    sockaddr_in any = Loopback();
    socklen_t size = sizeof(any);
    EXPECT_EQ(::bind(m_socket, reinterpret_cast<sockaddr*>(&any), size), 0);
    ::getsockname(m_socket, reinterpret_cast<sockaddr*>(&any), &size);
    m_port = ntohs(any.sin_port);
  }
  ~Saboteur() { ::close(m_socket); }

  uint16_t Port() const { return m_port; }
  /// Returns the number of bad datagrams that were sent.
  int Relay() {
    constexpr int badOnes = 4;
    int sent = 0;
    for (sockaddr_in from; Receive(from);) {
      if (from.sin_port == m_server.sin_port) {
        Send(m_datagram, m_client);
        continue;
      }
      m_client = from;
      m_seen.push_back(m_datagram);
      if (m_random.Int(0, 20) > 0) Send(m_datagram, m_server);
      for (int i = 0; i < badOnes; ++i) Send(Spoil(i % 2 ? m_datagram : m_seen[Any(m_seen.size())]), m_server);
      sent += badOnes;
    }
    return sent;
  }

private:
  static sockaddr_in Loopback() { return {.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}}; }
  size_t Any(size_t below) { return size_t(m_random.Int(0, int(below))); }

  Buffer Spoil(Buffer bytes) {
    if (Any(8) == 0) bytes.resize(1 + Any(2 * bytes.size()), uint8_t(m_random.Bits()));
    const size_t flips = Any(10) == 0 ? 8 * bytes.size() : Any(4);
    for (size_t i = 0; i < flips; ++i) bytes[Any(bytes.size())] ^= uint8_t(1 << Any(8));
    return bytes;
  }
  bool Receive(sockaddr_in& from) {
    socklen_t size = sizeof(from);
    m_datagram.resize(2048);
    const ssize_t got =
        ::recvfrom(m_socket, m_datagram.data(), m_datagram.size(), 0, reinterpret_cast<sockaddr*>(&from), &size);
    m_datagram.resize(size_t(std::max<ssize_t>(got, 0)));
    return got > 0;
  }
  void Send(Bytes bytes, const sockaddr_in& to) const {
    ::sendto(m_socket, bytes.data(), bytes.size(), 0, reinterpret_cast<const sockaddr*>(&to), sizeof(to));
  }

  Random& m_random;
  const int m_socket = ::socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK, 0);
  uint16_t m_port = 0;
  sockaddr_in m_server = Loopback(), m_client = Loopback();
  Buffer m_datagram;
  std::vector<Buffer> m_seen;
};

/// Takes part in the match as far as possible, with unreliable commands that press random buttons.
void PlayAlong(TestClient& caller, Random& random) {
  caller.m_transport->Deliver();
  for (const std::string& message : caller.TakeHeard()) {
    if (message == "S2C_CONNECTIONS_UPDATED") caller.SendVersion();
    if (message == "S2C_ARENA_LOADED") caller.SendLoaded();
  }
  ControlInputMessageData message;
  ControlInputClass& command = message.m_ControlInputs.back();
  command.m_ClientTick = caller.m_tick + 10;
  command.m_ButtonStateArray = int32_t(random.Bits());
  command.m_CameraForward = random.InSphere();
  message.Write(caller.m_frame, caller.m_writer);
  constexpr auto group = uint16_t(ZanterMessageGroupIds::C2S_CONTROLLER_INPUTS);
  caller.m_transport->Send(ServerPeer, group, caller.m_frame, Delivery::Unreliable);
}

/// With a sanitizer, and with --gtest_shuffle for other seeds, this test can be used for fuzzing the server.
TEST(HostileNetworkTest, InvalidMessagesOfOtherClientsDontDisturbAPlayer) {
  ServerContent content;
  const ContentTables tables(content);
  SteppedClock clock;
  UdpNetwork network(clock);
  const std::unique_ptr<ITransport> line = network.NewTransport();
  line->Host({Address::Loopback, 0});
  GameServer server(*line, clock, tables,
                    {.m_Arena = "Map_Yard", .m_Players = {{}}, .m_Pace = Pace::Test, .m_GameDuration = 100});
  const CodecContext codec{ArenaPlan(tables, "Map_Yard").Positions(), tables.Sizes()};
  Random random(uint64_t(GTEST_FLAG_GET(shuffle) ? testing::UnitTest::GetInstance()->random_seed() : 1));

  struct Guest {
    Guest(INetwork& network, uint16_t port, Random& random) : m_line(port, random), m_caller(network, m_line.Port()) {}
    Saboteur m_line;
    TestClient m_caller;
  };
  TestClient player(network, line->Local().m_port);
  player.m_reader.m_Context = codec;
  std::deque<Guest> guests;
  int badDatagrams = 0;
  for (int tick = 0; tick < 20 * 60; ++tick) {
    if (tick > 60 && random.Int(0, 30) == 0) {
      guests.emplace_back(network, line->Local().m_port, random).m_caller.m_reader.m_Context = codec;
    }
    if (guests.size() > 11 || (!guests.empty() && random.Int(0, 90) == 0)) {
      // Otherwise, the client disappears without disconnecting.
      if (random.Int(0, 2) > 0) guests.front().m_caller.m_transport->Disconnect(ServerPeer);
      guests.front().m_line.Relay();
      guests.pop_front();
    }
    clock.Advance(1.0 / 60);
    server.Step();
    PlayAlong(player, random);
    for (Guest& guest : guests) {
      PlayAlong(guest.m_caller, random);
      badDatagrams += guest.m_line.Relay();
    }
  }
  RecordProperty("badDatagrams", badDatagrams);
  EXPECT_GT(badDatagrams, 1000);
  EXPECT_TRUE(player.m_transport->IsConnected());
  EXPECT_GT(player.m_snapshots, 400);
  EXPECT_GT(player.m_localState.m_LastServerReceivedInputTick, player.m_tick - 60);
}

}  // namespace
