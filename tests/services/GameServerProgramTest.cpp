#include "services/standin/GameServerProgram.h"

#include "engine/content/Files.h"
#include "engine/log/LogListener.h"

#include <gmock/gmock.h>
#include <poll.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>

using namespace QorServices;

namespace {

/// Replaces the game server by short shell scripts.
class GameServerProgramTest : public testing::Test {
protected:
  ~GameServerProgramTest() override { std::filesystem::remove_all(m_folder); }

  std::vector<std::string> Script(const std::string& text) {
    const Engine::Files files(m_folder);
    files.WriteAtomically("server", "#!/bin/sh\n" + text);
    std::filesystem::permissions(files.PathOf("server"), std::filesystem::perms::owner_all);
    return {files.PathOf("server")};
  }

  const std::string m_folder = testing::TempDir() + "game-server-" + std::to_string(::getpid());
};

TEST_F(GameServerProgramTest, ReturnsThePortWhenTheServerIsReadyThread) {
  const struct {
    const char* m_script;
    uint16_t m_port;  // 0 if the start must fail
  } cases[] = {
      {"echo ready 4711; exec sleep 100", 4711},
      {"echo loading; echo; echo ready 4711; exec sleep 100", 4711},
      {"read order; test \"$order\" = '{\"Arena\":\"$(x)\"}' && echo ready 4711; exec sleep 100", 4711},
      {"exit 1", 0},
      {"echo ready", 0},
      {"echo ready 0", 0},
      {"echo ready 70000", 0},
      {"echo ready 4711 or so", 0},
  };
  for (const auto& test : cases) {
    GameServerProgram servers(Script(test.m_script));
    Async<ServerAddress> server = servers.Launch("{\"Arena\":\"$(x)\"}");
    server.Wait();
    EXPECT_EQ(server.Succeeded(), test.m_port != 0) << test.m_script;
    EXPECT_EQ(server.Result().Port, test.m_port) << test.m_script;
  }
  GameServerProgram missing({m_folder + "/nothing"});
  Async<ServerAddress> server = missing.Launch("");
  server.Wait();
  EXPECT_THAT(server.Error(), testing::HasSubstr("/nothing: No such file"));
  EXPECT_TRUE(missing.IsMissing());
}

TEST_F(GameServerProgramTest, FailsIfTheServerIsntReadyInTimeThread) {
  GameServerProgram servers(Script("while true; do printf .; sleep 0.02; done"), 0.2);
  Async<ServerAddress> server = servers.Launch("");
  server.Wait();
  EXPECT_THAT(server.Error(), testing::HasSubstr("wasn't ready in time"));
}

/// A pipe that the servers inherit. It is closed when all servers have ended.
class Witness {
public:
  Witness() {
    EXPECT_EQ(::pipe(m_ends), 0);
    m_errorStream = ::dup(STDERR_FILENO);
    ::dup2(m_ends[1], STDERR_FILENO);
    ::close(m_ends[1]);
  }
  ~Witness() {
    LetGo();
    ::close(m_ends[0]);
  }
  void LetGo() {
    if (m_errorStream < 0) return;
    ::dup2(m_errorStream, STDERR_FILENO);
    ::close(m_errorStream);
    m_errorStream = -1;
  }
  bool HasLeftover() {
    LetGo();
    pollfd end{m_ends[0], POLLIN, 0};
    return ::poll(&end, 1, 10000) == 0;
  }

private:
  int m_ends[2];
  int m_errorStream;
};

TEST_F(GameServerProgramTest, EndsTheServerWithItsLauncherOrTheNextLaunch) {
  const auto command = Script("echo ready 1; exec sleep 100");
  std::optional<GameServerProgram> servers(command);
  Async<ServerAddress> first, second;
  {
    Witness witness;
    first = servers->Launch("");
    first.Wait();
    witness.LetGo();
    second = servers->Launch("");
    EXPECT_FALSE(witness.HasLeftover());
  }
  Witness witness;
  second = servers->Launch("");
  second.Wait();
  servers.reset();
  EXPECT_FALSE(witness.HasLeftover());
  EXPECT_EQ(second.Result().Port, 1);
}

TEST_F(GameServerProgramTest, LogsNoProblemIfAServerIsEndedWhileItStarts) {
  GameServerProgram servers(Script("exec sleep 100"));
  std::string log;
  const Engine::LogListener listener =
      Engine::Bind(this, [&](const Engine::LogEntry& entry) { log += entry.m_text + "\n"; });
  Engine::AddLogListener(listener);
  const Async<ServerAddress> cancelled = servers.Launch(""), replaced = servers.Launch("");
  servers.End();
  Engine::RemoveLogListener(listener);
  EXPECT_FALSE(cancelled.Processing() || replaced.Processing());
  EXPECT_EQ(log, "");
}

TEST_F(GameServerProgramTest, EndsTheServerIfTheClientIsKilled) {
  const auto command = Script("echo ready 1; exec sleep 100");
  Witness witness;
  const pid_t client = ::fork();
  if (client == 0) {
    GameServerProgram servers(command);
    servers.Launch("").Wait();
    ::kill(::getpid(), SIGKILL);
  }
  int status = 0;
  ::waitpid(client, &status, 0);
  EXPECT_TRUE(WIFSIGNALED(status));
  EXPECT_FALSE(witness.HasLeftover());
}

}  // namespace
