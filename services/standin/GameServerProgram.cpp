#include "services/standin/GameServerProgram.h"

#include "engine/app/AppOptions.h"
#include "engine/log/Log.h"
#include "engine/world/Clock.h"

#include <fcntl.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <charconv>
#include <cmath>
#include <csignal>
#include <cstring>
#include <future>
#include <optional>
#include <thread>
#include <utility>

namespace QorServices {
namespace {

constexpr size_t MaxLineLength = 4096;  // longer lines are split

/// Owns a file descriptor and closes it.
class Handle {
public:
  explicit Handle(int file) : m_file(file) {}
  Handle(const Handle&) = delete;
  ~Handle() { Close(); }
  void Close() {
    if (m_file >= 0) ::close(m_file);
    m_file = -1;
  }
  operator int() const { return m_file; }

private:
  int m_file;
};

/// Reads the port from a line such as "ready 7777".
std::optional<uint16_t> ReadyPort(std::string_view line) {
  constexpr std::string_view Word = "ready ";
  uint16_t port = 0;
  const char* end = line.data() + line.size();
  if (!line.starts_with(Word) || std::from_chars(line.data() + Word.size(), end, port).ptr != end) return {};
  return port ? std::optional(port) : std::nullopt;
}

/// Logs the reason, because the client is only informed that its search has failed.
Outcome<ServerAddress> Failure(const std::string& reason) {
  Log(Engine::LogKind::Warning, "There is no game server: " + reason);
  return {{}, reason};
}

}  // namespace

/// A separate thread starts the process, reads its output and ends it. The system also ends the process when that
/// thread ends, even if the client was killed.
class GameServerProgram::Process : public IOperation<ServerAddress> {
public:
  Process(std::vector<std::string> command, std::string order, double startTimeout)
      : m_command(std::move(command)),
        m_order(std::move(order)),
        m_startDeadline(m_clock.Now() + startTimeout),
        m_thread([this] { Run(); }) {}
  ~Process() override { End(); }

  void End() {
    m_isUnwanted = true;
    ::eventfd_write(m_end, 1);
    if (m_thread.joinable()) m_thread.join();
  }
  const Outcome<ServerAddress>* Finished(bool wait) override {
    if (wait) m_outcome.wait();
    const bool isThere = m_outcome.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    return isThere ? &m_outcome.get() : nullptr;
  }

private:
  void Run();
  pid_t Start(int output) const;
  void Listen(int output);
  bool WaitFor(int output) const;
  bool HasTimedOut() const { return !m_isComplete && m_clock.Now() >= m_startDeadline; }
  void ReadLine(std::string_view line);
  void Complete(Outcome<ServerAddress> outcome) {
    m_promise.set_value(std::move(outcome));
    m_isComplete = true;
  }

  const std::vector<std::string> m_command;
  const std::string m_order;
  const Engine::SystemClock m_clock;  // the real time, because the process doesn't know the client's clock
  const double m_startDeadline;
  const Handle m_end{::eventfd(0, EFD_CLOEXEC)};
  std::promise<Outcome<ServerAddress>> m_promise;
  const std::shared_future<Outcome<ServerAddress>> m_outcome = m_promise.get_future();
  bool m_isComplete = false;  // only used by the thread
  std::atomic<bool> m_isUnwanted = false;
  std::thread m_thread;
};

void GameServerProgram::Process::Run() {
  int ends[2] = {-1, -1};
  const bool hasPipe = ::pipe2(ends, O_CLOEXEC) == 0;
  const Handle output(ends[0]);
  Handle input(ends[1]);
  const pid_t process = hasPipe ? Start(input) : -1;
  input.Close();
  if (process > 0) {
    Listen(output);
    ::kill(process, SIGKILL);
    ::waitpid(process, nullptr, 0);
  }
  if (m_isComplete) return;
  if (m_isUnwanted) return Complete({{}, "The server was ended before it was ready"});
  Complete(Failure(m_command.front() + (HasTimedOut() ? " wasn't ready in time" : " ended before it was ready")));
}

/// Between vfork and exec, the child uses the client's memory, so it must not allocate or lock anything. A normal fork
/// would cause a page fault in the client at the next write to each of its pages.
pid_t GameServerProgram::Process::Start(int output) const {
  const Handle order(::memfd_create("match order", MFD_CLOEXEC));
  if (::write(order, m_order.data(), m_order.size()) != ssize_t(m_order.size()) || ::lseek(order, 0, SEEK_SET) != 0) {
    return -1;
  }
  std::vector<char*> arguments;
  for (const std::string& argument : m_command) arguments.push_back(const_cast<char*>(argument.c_str()));
  arguments.push_back(nullptr);

  const pid_t client = ::getpid();
  const pid_t process = ::vfork();
  if (process != 0) return process;
  ::prctl(PR_SET_PDEATHSIG, SIGKILL);
  const bool isClientAlive = ::getppid() == client;  // the client may have ended before prctl
  if (isClientAlive && ::dup2(order, STDIN_FILENO) >= 0 && ::dup2(output, STDOUT_FILENO) >= 0) {
    ::close_range(STDERR_FILENO + 1, ~0u, 0);  // the process must not inherit the client's sockets
    ::execv(arguments[0], arguments.data());
  }
  ::_exit(127);
}

/// Reads the output until the process ends or has to end.
void GameServerProgram::Process::Listen(int output) {
  std::string text;
  char piece[4096];
  while (WaitFor(output)) {
    const ssize_t size = ::read(output, piece, sizeof(piece));
    if (size <= 0) return;
    text.append(piece, size_t(size));
    for (size_t end = text.find('\n'); end != text.npos; end = text.find('\n')) {
      ReadLine(std::string_view(text).substr(0, end));
      text.erase(0, end + 1);
    }
    if (text.size() <= MaxLineLength) continue;
    ReadLine(text);
    text.clear();
  }
}

bool GameServerProgram::Process::WaitFor(int output) const {
  pollfd files[] = {{m_end, POLLIN, 0}, {output, POLLIN, 0}};
  while (!HasTimedOut()) {
    const int milliseconds = m_isComplete ? -1 : std::max(0, int(std::ceil((m_startDeadline - m_clock.Now()) * 1000)));
    const int changed = ::poll(files, 2, milliseconds);
    if (changed > 0) return !files[0].revents;
    if (changed < 0 && errno != EINTR) break;
  }
  return false;
}

void GameServerProgram::Process::ReadLine(std::string_view line) {
  const auto port = m_isComplete ? std::nullopt : ReadyPort(line);
  if (port) return Complete({ServerAddress{"127.0.0.1", *port}});
  Log(Engine::LogKind::Message, "game-server: " + std::string(line));
}

GameServerProgram::GameServerProgram() : GameServerProgram({Engine::FindBesideProgram("game-server"), "--order"}) {}

void GameServerProgram::End() {
  const std::lock_guard lock(m_lock);
  if (const auto process = std::exchange(m_process, nullptr)) process->End();
}

Async<ServerAddress> GameServerProgram::Launch(const std::string& matchOrderJson) {
  End();
  if (::access(m_command.front().c_str(), X_OK) != 0) {
    const std::string reason = std::strerror(errno);
    const auto failure = Async<ServerAddress>::Done(Failure(m_command.front() + ": " + reason));
    m_isMissing = true;
    return failure;
  }
  m_isMissing = false;
  const std::lock_guard lock(m_lock);
  m_process = std::make_shared<Process>(m_command, matchOrderJson, m_startTimeout);
  return Async<ServerAddress>(m_process);
}

}  // namespace QorServices
