#include "base/settings/ConfigurationSource.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <random>

namespace Zanter::ConnectionStates {

void TestConnect::Enter() { m_hasBegun = m_testConnectSucceeded = m_testConnectCompleted = false; }

void TestConnect::Begin() {
  if (m_serverIps.empty()) {
    m_testConnectSucceeded = m_testConnectCompleted = true;
    return;
  }
  m_testConnectThread = std::jthread([this](const std::stop_token& stop) {
    std::random_device random;
    for (int i = 0; i < m_retry && !m_testConnectSucceeded && !stop.stop_requested(); ++i) {
      m_testConnectSucceeded = Ping(m_serverIps[random() % m_serverIps.size()], stop);
    }
    m_testConnectCompleted = true;
  });
}

bool TestConnect::Ping(const std::string& address, const std::stop_token& stop) const {
  constexpr int slice = 20;  // milliseconds after which a request to stop is checked
  sockaddr_in to{.sin_family = AF_INET, .sin_port = htons(m_serverPort)};
  if (inet_pton(AF_INET, address.c_str(), &to.sin_addr) != 1) return false;
  pollfd socket{::socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0), POLLIN, 0};
  if (socket.fd < 0) return false;
  bool hasResponse = false;
  if (::connect(socket.fd, reinterpret_cast<sockaddr*>(&to), sizeof to) == 0 && ::send(socket.fd, "PING", 4, 0) == 4) {
    for (int waited = 0; waited < m_receiveTimeout && !stop.stop_requested() && ::poll(&socket, 1, slice) <= 0;)
      waited += slice;
    char response[2];
    hasResponse = ::recv(socket.fd, response, sizeof response, MSG_DONTWAIT) >= 0;
  }
  ::close(socket.fd);
  return hasResponse;
}

/// Waits for the configuration, because it may contain the addresses.
Transition TestConnect::Update() {
  if (!m_hasBegun && ConfigurationSource::Running()) {
    m_hasBegun = true;
    Begin();
  }
  if (!m_testConnectCompleted) return Continue;
  return m_testConnectSucceeded ? Owner()->States().m_stopped.TransitionTo()
                                : Owner()->States().m_unconnectable.TransitionTo();
}

}  // namespace Zanter::ConnectionStates
