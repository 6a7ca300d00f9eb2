#include "engine/net/TcpSender.h"

#include <netdb.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <cmath>
#include <cstring>
#include <future>
#include <thread>

namespace Engine {

namespace {

struct ResolvedAddress {
  std::string m_error;  // empty if the address was found
  sockaddr_in m_address = {};
};

ResolvedAddress Resolve(const std::string& host, uint16_t port) {
  addrinfo hints{}, *found = nullptr;
  hints.ai_family = AF_INET;
  hints.ai_socktype = SOCK_STREAM;
  if (const int error = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &hints, &found))
    return {gai_strerror(error)};
  ResolvedAddress result;
  std::memcpy(&result.m_address, found->ai_addr, sizeof result.m_address);
  freeaddrinfo(found);
  return result;
}

/// Resolves a host name with a time limit. The system's resolver has limits of its own, so it runs on a separate
/// thread, which continues after the time limit.
ResolvedAddress ResolveWithTimeout(const std::string& host, uint16_t port, double timeout) {
  std::packaged_task<ResolvedAddress()> task([host, port] { return Resolve(host, port); });
  std::future<ResolvedAddress> result = task.get_future();
  std::thread(std::move(task)).detach();
  const bool isReady = result.wait_for(std::chrono::duration<double>(timeout)) == std::future_status::ready;
  return isReady ? result.get() : ResolvedAddress{"Resolving the host name takes too long"};
}

}  // namespace

TcpSender::TcpSender(const std::string& host, uint16_t port, double timeout)
    : m_socket(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
  // This timeout applies to a whole call, so a receiver that accepts one byte from time to time can't extend it.
  timeval wait{};
  wait.tv_sec = time_t(timeout);
  wait.tv_usec = suseconds_t((timeout - std::floor(timeout)) * 1e6);
  setsockopt(m_socket, SOL_SOCKET, SO_SNDTIMEO, &wait, sizeof wait);

  const ResolvedAddress server = ResolveWithTimeout(host, port, timeout);
  m_error = server.m_error;
  if (!m_error.empty()) return;
  if (connect(m_socket, reinterpret_cast<const sockaddr*>(&server.m_address), sizeof server.m_address) < 0) {
    m_error = strerror(errno == EINPROGRESS ? ETIMEDOUT : errno);
  }
}

TcpSender::~TcpSender() {
  if (m_socket >= 0) close(m_socket);
}

bool TcpSender::Send(Bytes bytes) {
  if (!m_error.empty()) return false;
  const ssize_t sent = send(m_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL);
  if (sent == ssize_t(bytes.size())) return true;
  m_error = strerror(sent < 0 && errno != EAGAIN ? errno : ETIMEDOUT);
  return false;
}

}  // namespace Engine
