#pragma once
#include "services/IGameServerLauncher.h"

#include <string>
#include <vector>

/// Game servers that exist only in their answers.
class PaperServers : public QorServices::IGameServerLauncher {
public:
  using Answer = QorServices::Outcome<QorServices::ServerAddress>;

  std::optional<Answer> m_answer = Answer{QorServices::ServerAddress{"127.0.0.1", 4711}};  // none: not yet
  std::vector<std::string> m_orders;

  QorServices::Async<QorServices::ServerAddress> Launch(const std::string& order) override {
    struct Operation : QorServices::IOperation<QorServices::ServerAddress> {
      explicit Operation(PaperServers& servers) : m_servers(servers) {}
      const Answer* Finished(bool) override { return m_servers.m_answer ? &*m_servers.m_answer : nullptr; }
      PaperServers& m_servers;
    };
    m_orders.push_back(order);
    return QorServices::Async<QorServices::ServerAddress>(std::make_shared<Operation>(*this));
  }
};
