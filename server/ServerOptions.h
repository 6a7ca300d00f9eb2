#pragma once
#include "server/MatchOrder.h"

#include <span>
#include <string>

namespace Zanter::Server {

/// How the program `game-server` is to run.
struct ServerOptions {
  uint16_t m_port = 7777;
  bool m_readsOrder = false;  // one match, whose order comes through standard input
  std::string m_client;       // data folder of a client to talk to in secret; empty: in the clear
  MatchOrder m_order;
  bool m_wantsHelp = false, m_wantsVersion = false;
  std::string m_error;  // what couldn't be understood

  static ServerOptions Parse(std::span<const char* const> arguments);
  static const char* const Help;
};

}  // namespace Zanter::Server
