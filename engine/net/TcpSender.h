#pragma once
#include "engine/data/Bytes.h"

#include <string>

namespace Engine {

/// Sends bytes over a TCP connection, and waits for it no longer than allowed. For threads that may wait.
class TcpSender {
public:
  /// Connects, to an IPv4 address or a name. Finding the address, connecting and each `Send` may take `timeout`
  /// seconds.
  TcpSender(const std::string& host, uint16_t port, double timeout);
  TcpSender(const TcpSender&) = delete;
  ~TcpSender();

  /// Hands over all of it. After a failure nothing more is sent.
  bool Send(Bytes);
  /// Empty as long as all went well.
  const std::string& Error() const { return m_error; }

private:
  int m_socket;
  std::string m_error;
};

}  // namespace Engine
