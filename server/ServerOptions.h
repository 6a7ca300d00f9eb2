#pragma once
#include "server/MatchOrder.h"

#include <span>
#include <string>

namespace Zanter::Server {

/// Command line options of the program `game-server`.
struct ServerOptions {
  uint16_t m_port = 7777;
  bool m_readsOrder = false;  // runs one match and reads its order from standard input
  std::string m_client;       // data folder of a client that is told to encrypt; empty: no encryption
  MatchOrder m_order;
  bool m_wantsHelp = false, m_wantsVersion = false;
  std::string m_error;  // describes an invalid option

  static ServerOptions Parse(std::span<const char* const> arguments);
  static const char* const Help;
};

}  // namespace Zanter::Server
