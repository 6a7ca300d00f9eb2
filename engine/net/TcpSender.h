#pragma once
#include "engine/data/Bytes.h"

#include <string>

namespace Engine {

/// Sends bytes over a TCP connection, with a timeout. Its calls block, so use it on a background thread.
class TcpSender {
public:
  /// Connects to an IPv4 address or a host name. Resolving the name, connecting and each `Send` may take up to
  /// `timeout` seconds.
  TcpSender(const std::string& host, uint16_t port, double timeout);
  TcpSender(const TcpSender&) = delete;
  ~TcpSender();

  /// Sends all bytes. Returns false on failure, and for every call after one.
  bool Send(Bytes);
  /// Description of the first error. Empty if there was none.
  const std::string& Error() const { return m_error; }

private:
  int m_socket;
  std::string m_error;
};

}  // namespace Engine
