#pragma once
#include "services/IGameServerLauncher.h"

#include <optional>
#include <string>
#include <vector>

namespace QorServices {

/// Returns a fixed server address without starting a server, for programs that have a server of their own, or need
/// none.
class FakeServerLauncher : public IGameServerLauncher {
public:
  using Result = Outcome<ServerAddress>;

  std::optional<Result> m_result = Result{ServerAddress{"127.0.0.1", 4711}};  // nullopt: the launch stays in progress
  std::vector<std::string> m_orders;                                          // the match orders received
  std::shared_ptr<IGameServerLauncher> m_forwardTo;                           // if set, receives the orders instead

  Async<ServerAddress> Launch(const std::string& order) override {
    struct Operation : IOperation<ServerAddress> {
      explicit Operation(FakeServerLauncher& servers) : m_servers(servers) {}
      const Result* Finished(bool) override { return m_servers.m_result ? &*m_servers.m_result : nullptr; }
      FakeServerLauncher& m_servers;
    };
    if (m_forwardTo) return m_forwardTo->Launch(order);
    m_orders.push_back(order);
    return Async<ServerAddress>(std::make_shared<Operation>(*this));
  }
};

}  // namespace QorServices
