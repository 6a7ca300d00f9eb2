#pragma once
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/startup/scenes/Loader.h"
#include "engine/data/Bytes.h"

namespace Zanter {

class ReplayManager;

/// Shows a recorded match in its arena, with its own GameManager but without a server. It ends when the replay is
/// stopped or the player leaves.
class ClientFlow::FileReplay : public State<ClientFlow>, public StateMachineOwner {
public:
  FileReplay();
  /// Must be called before the state is entered. Returns false if the file doesn't exist.
  bool Open(const std::string& replayFilePath);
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
    Transition Update() override;
    void Exit() override;
  };
  class Aborted : public State<FileReplay> {};
  class Completed : public State<FileReplay> {};

  void Enter() override;
  Transition Update() override;
  void Exit() override;
  bool ReadMatch();
  Loader& SceneLoader() const { return *Owner()->m_context.m_loader; }
  ReplayManager& Replays() const;

  Zanter::StateMachine m_stateMachine{this};
  LoadingReplayArena m_loadingReplayArena;
  Replay m_replay;
  Aborted m_aborted;
  Completed m_completed;
  Buffer m_file;
  std::string m_arenaSceneName;  // empty if the file contains no valid arena
  bool m_fileReplayStopped = false;
};

}  // namespace Zanter
