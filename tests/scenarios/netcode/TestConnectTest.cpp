#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "tests/scenarios/Client.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

using namespace Zanter;

namespace {

/// A local UDP port that ignores a number of datagrams and answers all others.
class Pinged {
public:
  explicit Pinged(int ignored) : m_ignored(ignored) {
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    EXPECT_EQ(::bind(m_socket, reinterpret_cast<sockaddr*>(&address), size), 0);
    ::getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size);
    m_port = ntohs(address.sin_port);
  }
  ~Pinged() { ::close(m_socket); }

  void Serve() {
    char text[16];
    sockaddr from;
    socklen_t size = sizeof from;
    for (ssize_t length; (length = ::recvfrom(m_socket, text, sizeof text, MSG_DONTWAIT, &from, &size)) >= 0;) {
      m_heard.append(text, size_t(length));
      if (--m_ignored < 0) ::sendto(m_socket, "OK", 2, 0, &from, size);
    }
  }

  uint16_t m_port = 0;
  std::string m_heard;

private:
  const int m_socket = ::socket(AF_INET, SOCK_DGRAM, 0);
  int m_ignored;
};

TEST(TestConnectTest, PingsUntilAResponseArrivesOrAttemptsRunOut) {
  Client client;
  client.RunFrames(120);  // waits until the configuration is loaded
  ZanterNetworkManager& manager = Main::Instance->NetworkManager();
  ConnectionStates::TestConnect& probe = manager.States().m_testConnect;
  State<>& state = probe;
  const struct {
    std::vector<std::string> m_addresses;
    int m_ignored, m_timeout;
    std::string m_heard;
    State<>* m_next;
  } table[] = {{{}, 0, 0, "", &manager.States().m_stopped},
               {{"127.0.0.1"}, 0, 60'000, "PING", &manager.States().m_stopped},
               {{"127.0.0.1"}, 9, 20, "PINGPINGPINGPINGPING", &manager.States().m_unconnectable}};
  for (const auto& row : table) {
    Pinged server(row.m_ignored);
    probe.m_serverIps = row.m_addresses;
    probe.m_serverPort = server.m_port;
    probe.m_receiveTimeout = row.m_timeout;
    state.InternalCallEnter();
    for (int i = 0; i < 20'000 && !state.Update().IsValid(); ++i) {
      server.Serve();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(state.Update().Destination, row.m_next);
    state.InternalCallExit();
    server.Serve();
    EXPECT_EQ(server.m_heard, row.m_heard);
  }
}

}  // namespace
