#include "engine/net/MemoryNetwork.h"
#include "engine/net/UdpNetwork.h"
#include "tests/engine/net/ScriptedWire.h"

#include <arpa/inet.h>
#include <enet/enet.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <cstring>
#include <deque>
#include <random>

namespace Engine {
namespace {

/// A transport that records its events, for example "Bound Joined:1 Responded:1". It completes the handshake by itself.
class End {
public:
  explicit End(INetwork& network) : m_transport(network.NewTransport()) {
    m_transport->Events().Add(Bind<&End::OnEvent>(this));
  }

  std::unique_ptr<ITransport> m_transport;
  std::string m_trace;
  std::vector<std::pair<uint16_t, Buffer>> m_frames;  // groups and contents of the received frames
  // Called first for each event; if it returns true, the End doesn't react to the event.
  std::function<bool(const NetEvent&)> m_instead;

private:
  void OnEvent(const NetEvent& e) {
    static constexpr const char* kinds[] = {"Bound",     "BindFailed", "ConnectFailed", "Joined",      "Challenged",
                                            "Responded", "Accepted",   "Frame",         "Disconnected"};
    static constexpr const char* endings[] = {"Left", "Closed", "Rejected", "TimedOut"};
    if (e.m_kind == NetEvent::Frame) {
      m_frames.emplace_back(e.m_group, Buffer(e.m_bytes.begin(), e.m_bytes.end()));
    } else {
      if (!m_trace.empty()) m_trace += ' ';
      m_trace += kinds[e.m_kind];
      if (e.m_peer) m_trace += ':' + std::to_string(e.m_peer);
      if (e.m_kind == NetEvent::Disconnected) {
        m_trace += std::string("(") + endings[int(e.m_reason)] + ',' + std::to_string(e.m_code) + ')';
      }
    }
    if (m_instead && m_instead(e)) return;
    if (e.m_kind == NetEvent::Joined) m_transport->Challenge(e.m_peer, Buffer{1, 2});
    if (e.m_kind == NetEvent::Challenged) m_transport->Respond(Buffer{3});
    if (e.m_kind == NetEvent::Responded) m_transport->Accept(e.m_peer);
  }
};

/// The tests run with a network in memory and simulated time, and with real sockets and time-outs of a fraction of a
/// second.
class TransportTest : public testing::TestWithParam<bool> {
protected:
  TransportTest() {
    if (GetParam()) {
      m_clock = std::make_unique<SystemClock>();
      m_network = std::make_unique<UdpNetwork>(*m_clock);
    } else {
      m_clock = std::make_unique<SteppedClock>();
      m_network = std::make_unique<MemoryNetwork>(*m_clock);
      static_cast<MemoryNetwork&>(*m_network).SetQuality({.m_latency = 0.002, .m_jitter = 0.001});
    }
    m_server.emplace(*m_network);
    m_client.emplace(*m_network);
  }

  void Host() { m_server->m_transport->Host({Address::Loopback, 0}, m_timeout); }
  void Connect() { m_client->m_transport->Connect({Address::Any, Port()}, m_options); }
  uint16_t Port() const { return m_server->m_transport->Local().m_port; }

  /// Runs both ends until `holds` returns true. Returns false after a minute.
  bool Until(const std::function<bool()>& holds) {
    for (const double end = m_clock->Now() + 60; !holds(); m_clock->Sleep(0.001)) {
      if (m_clock->Now() > end) return false;
      if (m_server && m_server->m_transport) m_server->m_transport->Deliver();
      if (m_client && m_client->m_transport) m_client->m_transport->Deliver();
    }
    return true;
  }
  void Join() {
    Host();
    Connect();
    ASSERT_TRUE(Until([&] { return m_client->m_transport->IsConnected(); }));
  }

  double m_timeout = 0.4;
  ConnectOptions m_options{.m_attemptTimeout = 0.05, .m_retries = 200, .m_timeout = m_timeout};
  std::unique_ptr<Clock> m_clock;
  std::unique_ptr<INetwork> m_network;
  std::optional<End> m_server, m_client;
};
INSTANTIATE_TEST_SUITE_P(Memory, TransportTest, testing::Values(false));
INSTANTIATE_TEST_SUITE_P(UdpThread, TransportTest, testing::Values(true));

/// Simulates a process and a whole machine that were suspended until the server had closed the connection. While a
/// machine sleeps, its clock stands still, and only the date continues.
TEST(UdpTransportTest, DetectsATimeoutSoonAfterASuspension) {
  struct SleepingClock : SteppedClock {
    std::atomic<int> m_slept = 0;  // in seconds
    std::chrono::system_clock::time_point Date() const override {
      return SteppedClock::Date() + std::chrono::seconds(m_slept);
    }
  };
  SystemClock realTime;
  for (const bool wasMachineAsleep : {false, true}) {
    SCOPED_TRACE(wasMachineAsleep);
    SleepingClock clock;
    UdpNetwork network(clock);
    End server(network), client(network);
    server.m_transport->Host({Address::Loopback, 0}, 1000);
    client.m_transport->Connect({Address::Loopback, server.m_transport->Local().m_port}, {.m_timeout = 30});
    const auto run = [&](bool untilConnected) {
      for (int i = 0; i < 1000 && client.m_transport->IsConnected() != untilConnected; ++i) {
        clock.Advance(untilConnected ? 0 : 0.02);
        realTime.Sleep(0.002);
        server.m_transport->Deliver();
        client.m_transport->Deliver();
      }
    };
    run(true);
    client.m_transport->SimulateLoss(1);
    wasMachineAsleep ? void(clock.m_slept = 40) : clock.Advance(40);
    run(false);  // simulates at most 20 s
    EXPECT_EQ(client.m_trace, "Bound Challenged Accepted Disconnected(TimedOut,0)");
  }
}

TEST(UdpTransportTest, AProgramThatWasKilledGetsItsIdBack) {
  SystemClock clock;
  UdpNetwork network(clock);
  End server(network), client(network);
  server.m_transport->Host({Address::Loopback, 0});
  const ENetAddress address{htonl(INADDR_LOOPBACK), server.m_transport->Local().m_port}, any{ENET_HOST_ANY, 0};
  ENetHost* killed = enet_host_create(&any, 1, 2, 0, 0);
  killed->randomSeed = 1;  // differs between programs
  enet_host_connect(killed, &address, 2, 0);
  for (; server.m_trace != "Bound Joined:1"; server.m_transport->Deliver()) enet_host_service(killed, nullptr, 1);
  const uint16_t port = killed->address.port;
  enet_host_destroy(killed);  // sends no goodbye

  client.m_transport->Connect(server.m_transport->Local(), {.m_localPort = port});
  for (; !client.m_transport->IsConnected(); client.m_transport->Deliver()) server.m_transport->Deliver();
  EXPECT_EQ(server.m_trace, "Bound Joined:1 Disconnected:1(TimedOut,0) Joined:1 Responded:1");
}

TEST_P(TransportTest, EveryConnectionEndsOnce) {
  const auto none = [](const NetEvent&) { return true; };
  const struct {
    const char* m_name;
    std::function<void()> m_play;
    std::string m_client, m_server;
  } cases[] = {
      {"no response", [&] { m_options.m_retries = 2, Connect(); }, "Bound ConnectFailed", ""},
      {"no challenge",
       [&] {
         m_server->m_instead = none;
         m_options.m_retries = 2;
         Host(), Connect();
       },
       "Bound ConnectFailed", "Bound Joined:1 Disconnected:1(Left,0)"},
      {"rejected at once",
       [&] {
         m_server->m_instead = [&](const NetEvent& e) {
           if (e.m_kind == NetEvent::Joined) m_server->m_transport->Reject(e.m_peer, 607);
           return true;
         };
         Host(), Connect();
       },
       "Bound Disconnected(Rejected,607)", "Bound Joined:1 Disconnected:1(Closed,607)"},
      {"response rejected",
       [&] {
         m_server->m_instead = [&](const NetEvent& e) {
           if (e.m_kind == NetEvent::Responded) m_server->m_transport->Reject(e.m_peer, 0);
           return e.m_kind == NetEvent::Responded;
         };
         Host(), Connect();
       },
       "Bound Challenged Disconnected(Rejected,0)", "Bound Joined:1 Responded:1 Disconnected:1(Closed,0)"},
      {"server refused by the client",
       [&] {
         m_client->m_instead = [&](const NetEvent& e) {
           if (e.m_kind == NetEvent::Challenged) m_client->m_transport->Reject(ServerPeer, 704);
           return true;
         };
         Host(), Connect();
       },
       "Bound Challenged Disconnected(Closed,704)", "Bound Joined:1 Disconnected:1(Rejected,704)"},
      {"kicked",
       [&] {
         Join();
         for (uint8_t i = 0; i < 3; ++i) m_server->m_transport->Send(1, 10003, Buffer{i}, Delivery::Reliable);
         m_server->m_transport->Disconnect(1, 4'000'000'000);
         EXPECT_TRUE(Until([&] { return m_client->m_frames.size() == 3; })) << "last words arrive first";
       },
       "Bound Challenged Accepted Disconnected(Left,4000000000)",
       "Bound Joined:1 Responded:1 Disconnected:1(Closed,4000000000)"},
      {"client left", [&] { Join(), m_client->m_transport->Disconnect(ServerPeer, 0); },
       "Bound Challenged Accepted Disconnected(Closed,0)", "Bound Joined:1 Responded:1 Disconnected:1(Left,0)"},
      {"client gone", [&] { Join(), m_client->m_transport.reset(); }, "Bound Challenged Accepted",
       "Bound Joined:1 Responded:1 Disconnected:1(Left,0)"},
      {"silent", [&] { Join(), m_client->m_transport->SimulateLoss(1); },
       "Bound Challenged Accepted Disconnected(TimedOut,0)", "Bound Joined:1 Responded:1 Disconnected:1(TimedOut,0)"},
      {"client's port taken",
       [&] {
         Host();
         m_options.m_localPort = Port();
         m_options.m_otherPort = false;
         Connect();
       },
       "BindFailed", "Bound"},
      {"client's port taken, another will do",
       [&] {
         Host();
         m_options.m_localPort = Port();
         m_options.m_otherPort = true;
         Connect();
       },
       "Bound Challenged Accepted", "Bound Joined:1 Responded:1"},
      {"server's port taken",
       [&] {
         Host(), m_client->m_transport->Host({Address::Loopback, Port()});
       },
       "BindFailed", "Bound"},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.m_name);
    m_server.emplace(*m_network);
    m_client.emplace(*m_network);
    const ConnectOptions options = m_options;
    test.m_play();
    m_options = options;
    Until([&] { return m_client->m_trace == test.m_client && m_server->m_trace == test.m_server; });
    // Checks that no further events follow.
    Until([&, enough = m_clock->Now() + 0.05] { return m_clock->Now() > enough; });
    EXPECT_EQ(m_client->m_trace, test.m_client);
    EXPECT_EQ(m_server->m_trace, test.m_server);
  }
}

TEST_P(TransportTest, ReliableFramesSurviveLoss) {
  m_timeout = m_options.m_timeout = 30;
  Join();
  m_client->m_transport->SimulateLoss(0.2);
  constexpr uint32_t frames = 10'000;
  uint32_t sent = 0;
  const auto complete = [&] {
    for (int i = 0; i < 100 && sent < frames; ++i, ++sent) {
      Buffer bytes(4 + sent % 200);
      std::memcpy(bytes.data(), &sent, 4);
      m_server->m_transport->Send(1, 10001, bytes, Delivery::Reliable);
      if (sent % 10 == 0) m_client->m_transport->Send(ServerPeer, 10002, bytes, Delivery::Reliable);
    }
    return m_client->m_frames.size() == frames && m_server->m_frames.size() == frames / 10;
  };
  ASSERT_TRUE(Until(complete)) << m_client->m_frames.size() << " and " << m_server->m_frames.size();
  for (uint32_t i = 0; i < frames; ++i) {
    ASSERT_EQ(m_client->m_frames[i].second.size(), 4 + i % 200);
    ASSERT_EQ(std::memcmp(m_client->m_frames[i].second.data(), &i, 4), 0) << i;
  }
}

/// ENet uses the system time, which the user can change while frames are being transmitted.
TEST_P(TransportTest, RetransmitsWhenTheSystemTimeJumps) {
  m_timeout = m_options.m_timeout = 30;
  for (const int seconds : {-90, 90}) {
    SCOPED_TRACE(seconds);
    m_server.emplace(*m_network);
    m_client.emplace(*m_network);
    Join();
    m_client->m_transport->SimulateLoss(0.3);
    for (uint8_t i = 0; i < 200; ++i) {
      m_server->m_transport->Send(1, 10001, Buffer{i}, Delivery::Reliable);
      if (i == 100) enet_time_set(enet_time_get() + uint32_t(seconds * 1000));
      Until([&, next = m_clock->Now() + 0.001] { return m_clock->Now() > next; });
    }
    ASSERT_TRUE(Until([&] { return m_client->m_frames.size() == 200; })) << m_client->m_frames.size();
  }
}

TEST_P(TransportTest, FramesOfAnySizeArriveComplete) {
  Join();
  const size_t sizes[] = {0, 1, 1400, 1401, 20'000, 64 * 1024};
  for (const Delivery delivery : {Delivery::Reliable, Delivery::Unreliable}) {
    for (const size_t size : sizes) {
      Buffer bytes(size);
      for (size_t i = 0; i < size; ++i) bytes[i] = uint8_t(i * 31 + size);
      m_client->m_transport->Send(ServerPeer, 10001, bytes, delivery);
      ASSERT_TRUE(Until([&] { return !m_server->m_frames.empty(); })) << size;
      EXPECT_EQ(m_server->m_frames[0].second, bytes);
      m_server->m_frames.clear();
    }
  }
}

TEST_P(TransportTest, IdsAreTheSmallestFreeOnes) {
  Join();
  End second(*m_network), third(*m_network);
  const auto join = [&](End& client) {
    client.m_transport->Connect({Address::Any, Port()}, m_options);
    EXPECT_TRUE(Until([&] {
      client.m_transport->Deliver();
      return client.m_transport->IsConnected();
    }));
    return client.m_transport->Self();
  };
  EXPECT_EQ(m_client->m_transport->Self(), 1u);
  EXPECT_EQ(join(second), 2u);
  m_client->m_transport->Disconnect(ServerPeer);
  ASSERT_TRUE(Until([&] { return !m_server->m_transport->IsConnected(1); }));
  EXPECT_EQ(join(third), 1u);
  EXPECT_TRUE(m_server->m_transport->IsConnected(2));
}

TEST_P(TransportTest, StaysAliveWhileTheClientLoads) {
  Join();
  for (double end = m_clock->Now() + 3 * m_timeout; m_clock->Now() < end; m_clock->Sleep(0.01)) {
    m_server->m_transport->Send(1, 10001, Buffer(1000), Delivery::Reliable);
    m_server->m_transport->Deliver();
  }
  EXPECT_TRUE(m_server->m_transport->IsConnected(1));
  m_client->m_transport->Deliver();
  EXPECT_TRUE(m_client->m_transport->IsConnected());
  EXPECT_GT(m_client->m_frames.size(), 20u);
}

TEST_P(TransportTest, ListenerMayDestroyTheTransport) {
  for (const NetEvent::Kind kind : {NetEvent::Bound, NetEvent::Challenged, NetEvent::Frame, NetEvent::Disconnected}) {
    m_server.emplace(*m_network);
    m_client.emplace(*m_network);
    bool done = false;
    m_client->m_instead = [&, kind](const NetEvent& e) {
      if (e.m_kind != kind) return false;
      m_client->m_transport.reset();
      return done = true;
    };
    m_server->m_instead = [&](const NetEvent& e) {
      if (e.m_kind != NetEvent::Responded) return false;
      m_server->m_transport->Accept(e.m_peer);
      m_server->m_transport->Send(e.m_peer, 10001, Buffer(10), Delivery::Reliable);
      m_server->m_transport->Disconnect(e.m_peer);
      return true;
    };
    Host();
    Connect();
    EXPECT_TRUE(Until([&] { return done; })) << kind;
  }
}

TEST(HostileFramesTest, DropsMalformedAndUnexpectedFrames) {
  enum : uint16_t { Question = 1, Reply, Acceptance, Refusal, Goodbye, Unknown, Game = 10001 };
  const Buffer number = {1, 0, 0, 0}, tooHigh = {121, 0, 0, 0}, none, tooLong(64 * 1024 + 1);
  const struct {
    const char* m_name;
    bool m_hosting;
    int m_stage;  // 0 linked, 1 challenged, 2 responded, 3 accepted
    uint16_t m_group;
    const Buffer& m_bytes;
  } cases[] = {
      {"game frame before the acceptance", true, 2, Game, number},
      {"response without a challenge", true, 0, Reply, none},
      {"second response", true, 2, Reply, none},
      {"client challenges", true, 0, Question, none},
      {"client accepts itself", true, 2, Acceptance, number},
      {"second challenge", false, 2, Question, none},
      {"acceptance without a challenge", false, 0, Acceptance, number},
      {"acceptance before the response", false, 1, Acceptance, number},
      {"acceptance without an id", false, 2, Acceptance, none},
      {"id 121", false, 2, Acceptance, tooHigh},
      {"refusal without a code", false, 2, Refusal, none},
      {"goodbye without a code", true, 3, Goodbye, none},
      {"unknown control frame", true, 3, Unknown, none},
      {"too long", true, 3, Game, tooLong},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.m_name);
    SteppedClock clock;
    ScriptedWire wire(clock);
    const PeerId peer = test.m_hosting ? 1 : ServerPeer;
    test.m_hosting ? wire.Host({}, 30) : wire.Connect({}, {});
    wire.Link(7);
    if (test.m_stage >= 1) test.m_hosting ? wire.Challenge(peer, {}) : wire.Receive(7, Question, {});
    if (test.m_stage >= 2) test.m_hosting ? wire.Receive(7, Reply, {}) : wire.Respond({});
    if (test.m_stage >= 3) test.m_hosting ? wire.Accept(peer) : wire.Receive(7, Acceptance, number);
    ASSERT_EQ(wire.IsConnected(peer), test.m_stage == 3);
    int events = 0;
    wire.Events().Add(Bind(&wire, [&](const NetEvent&) { ++events; }));
    wire.Receive(7, test.m_group, test.m_bytes);
    wire.Receive(7, Buffer{1, 2, 3});  // too short for the header of a frame
    EXPECT_EQ(wire.Statistics(peer).m_dropped, 2u);
    EXPECT_EQ(events, 0);
    EXPECT_EQ(wire.IsConnected(peer), test.m_stage == 3);
  }
}

TEST(HostileFramesTest, UdpThreadIgnoresUnknownSenders) {
  SystemClock clock;
  UdpNetwork network(clock);
  End server(network), client(network);
  server.m_transport->Host({Address::Loopback, 0});
  client.m_transport->Connect(server.m_transport->Local());
  const int sender = socket(AF_INET, SOCK_DGRAM, 0);
  std::minstd_rand random;
  Buffer datagram(8000);  // larger than ENet accepts
  for (int i = 0; client.m_frames.size() < 100 && i < 100'000; ++i, clock.Sleep(0.0001)) {
    for (const End* end : {&server, &client}) {
      sockaddr_in to{};
      to.sin_family = AF_INET;
      to.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
      to.sin_port = htons(end->m_transport->Local().m_port);
      for (uint8_t& byte : datagram) byte = uint8_t(random() >> 8);
      datagram[0] = datagram[1] = 0;  // the id of a peer
      const size_t size = i % 3 ? random() % 60 : datagram.size();
      sendto(sender, datagram.data(), size, 0, reinterpret_cast<sockaddr*>(&to), sizeof to);
      end->m_transport->Deliver();
    }
    if (server.m_transport->IsConnected(1)) server.m_transport->Send(1, 10001, Buffer(10), Delivery::Reliable);
  }
  close(sender);
  EXPECT_GE(client.m_frames.size(), 100u);
  EXPECT_EQ(client.m_trace, "Bound Challenged Accepted");
  EXPECT_EQ(server.m_trace, "Bound Joined:1 Responded:1");
}

/// Unknown hosts keep requesting connections and ignore the server's replies, until they use all of its peers.
TEST(HostileFramesTest, UdpThreadDropsIncompleteHandshakes) {
  SystemClock clock;
  UdpNetwork network(clock);
  End server(network), client(network);
  server.m_transport->Host({Address::Loopback, 0});
  const ENetAddress address{htonl(INADDR_LOOPBACK), server.m_transport->Local().m_port};
  std::deque<std::unique_ptr<ENetHost, void (*)(ENetHost*)>> hosts;
  const auto flood = [&](double seconds) {
    for (const double end = clock.Now() + seconds; clock.Now() < end && !client.m_transport->IsConnected();) {
      hosts.emplace_back(enet_host_create(nullptr, 1, 1, 0, 0), enet_host_destroy);
      enet_host_connect(hosts.back().get(), &address, 1, 0);
      enet_host_flush(hosts.back().get());
      if (hosts.size() > 200) hosts.pop_front();
      server.m_transport->Deliver();
      client.m_transport->Deliver();
      clock.Sleep(0.005);
    }
  };
  flood(2);
  client.m_transport->Connect(server.m_transport->Local());
  flood(20);
  EXPECT_TRUE(client.m_transport->IsConnected());
}

}  // namespace
}  // namespace Engine
