#pragma once
#include "services/IGameServerLauncher.h"

#include <memory>
#include <vector>

namespace QorServices {

/// Runs the program `game-server`, a process for each match. It reads the match order from its standard input and
/// prints "ready 7777" as soon as it listens there. What else it prints goes to the log.
///
/// No process stays behind: a server ends when the next one starts, with this object, and whatever happens to the
/// client, with the thread that launched it.
class GameServerProgram : public IGameServerLauncher {
public:
  /// The program that lies beside this one.
  GameServerProgram();
  /// A program and its arguments.
  explicit GameServerProgram(std::vector<std::string> command) : m_command(std::move(command)) {}
  ~GameServerProgram() override;

  Async<ServerAddress> Launch(const std::string& matchOrderJson) override;

private:
  class Process;

  const std::vector<std::string> m_command;
  std::shared_ptr<Process> m_process;
};

}  // namespace QorServices
