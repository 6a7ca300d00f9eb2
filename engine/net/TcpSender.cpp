#include "engine/net/TcpSender.h"

#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>
#include <cerrno>
#include <cmath>
#include <cstring>

namespace Engine {

TcpSender::TcpSender(const std::string& host, uint16_t port, double timeout)
    : m_socket(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
  // The kernel keeps this time for a whole call, so a reader that takes one byte now and then can't stretch it.
  timeval wait{};
  wait.tv_sec = time_t(timeout);
  wait.tv_usec = suseconds_t((timeout - std::floor(timeout)) * 1e6);
  setsockopt(m_socket, SOL_SOCKET, SO_SNDTIMEO, &wait, sizeof wait);

  addrinfo hints{}, *found = nullptr;
  hints.ai_family = AF_INET;
  hints.ai_socktype = SOCK_STREAM;
  if (const int error = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &hints, &found)) {
    m_error = gai_strerror(error);
    return;
  }
  if (connect(m_socket, found->ai_addr, found->ai_addrlen) < 0) {
    m_error = strerror(errno == EINPROGRESS ? ETIMEDOUT : errno);
  }
  freeaddrinfo(found);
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
