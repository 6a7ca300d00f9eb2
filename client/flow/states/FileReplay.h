#pragma once
#include "client/flow/ClientFlow.h"
#include "client/match/ReplayFileReader.h"
#include "client/startup/boot/Loader.h"

namespace Zanter {

/// Shows a recorded match: in its arena, and with a match root of its own, but without a server. It goes on until
/// somebody leaves it.
class ClientFlow::FileReplay : public State<ClientFlow> {
public:
  FileReplay();
  /// First of all. False when there is no such file.
  bool Open(const std::string& replayFilePath) { return m_reader.Open(replayFilePath); }
  void StopFileReplay() { m_fileReplayStopped = true; }

private:
  class LoadingReplayArena : public State<FileReplay> {
    void Enter() override;
    Transition Update() override;
    void Exit() override;
    void OnArenaSceneLoaded(const std::string& sceneName, Loader::RequestType type, bool success);
    bool m_replayArenaLoaded = false;
  };
  class Replay : public State<FileReplay> {
    void Enter() override;
    void Exit() override;
  };
  class Aborted : public State<FileReplay> {};

  void Enter() override;
  Transition Update() override;
  void Exit() override;
  bool ReadArena();

  Zanter::StateMachine m_stateMachine{this};
  LoadingReplayArena m_loadingReplayArena;
  Replay m_replay;
  Aborted m_aborted;
  ReplayFileReader m_reader;
  std::string m_arenaSceneName;  // empty when the file doesn't tell a real one
  bool m_fileReplayStopped = false;
};

}  // namespace Zanter
