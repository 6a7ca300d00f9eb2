#pragma once
#include "services/IGameServerLauncher.h"

#include <atomic>
#include <memory>
#include <mutex>
#include <vector>

namespace QorServices {

/// Starts the program `game-server`, one process for each match. The process reads the match order from its standard
/// input, and prints "ready 7777" as soon as it listens on that port. All its other output is written to the log.
///
/// A server process is ended by `End`, when the next one starts, and when this object is destroyed. If the client
/// crashes, the system ends the process too, so that none is left behind. Thread-safe.
class GameServerProgram : public IGameServerLauncher {
public:
  /// Uses the `game-server` program in the same folder as this program.
  GameServerProgram();
  /// Uses the given program and arguments. `startTimeout` is in seconds.
  explicit GameServerProgram(std::vector<std::string> command, double startTimeout = 30)
      : m_command(std::move(command)), m_startTimeout(startTimeout) {}
  ~GameServerProgram() override { End(); }

  Async<ServerAddress> Launch(const std::string& matchOrderJson) override;
  /// Ends the server process, if there is one. If it wasn't ready yet, its launch fails.
  void End();
  /// Returns whether the last launch found no executable program, which it has logged.
  bool IsMissing() const { return m_isMissing; }

private:
  class Process;

  const std::vector<std::string> m_command;
  const double m_startTimeout;
  std::mutex m_lock;  // protects the next member
  std::shared_ptr<Process> m_process;
  std::atomic<bool> m_isMissing = false;
};

}  // namespace QorServices
