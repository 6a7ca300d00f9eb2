#pragma once
#include "services/IGameServerLauncher.h"

#include <atomic>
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
  explicit GameServerProgram(std::vector<std::string> command, double secondsToStart = 30)
      : m_command(std::move(command)), m_secondsToStart(secondsToStart) {}
  ~GameServerProgram() override;

  Async<ServerAddress> Launch(const std::string& matchOrderJson) override;
  /// The last launch found no program that it could run, and has logged that. Any thread.
  bool IsMissing() const { return m_isMissing; }

private:
  class Process;

  const std::vector<std::string> m_command;
  const double m_secondsToStart;
  std::shared_ptr<Process> m_process;
  std::atomic<bool> m_isMissing = false;
};

}  // namespace QorServices
