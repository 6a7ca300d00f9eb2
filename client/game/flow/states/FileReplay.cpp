#include "base/events/NetworkEvents.h"
#include "client/game/flow/states/States.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/startup/boot/DataManager.h"
#include "engine/world/World.h"
#include "shared/assets/AvailableScenesData.h"
#include "shared/match/arena/Arena.h"
#include "shared/match/replay/ReplayFile.h"

#include <filesystem>
#include <fstream>

namespace Zanter {
namespace {

using enum Loader::RequestType;

/// Limit in bytes. A match with a hundred players takes 10 KB.
constexpr uintmax_t MaxFileSize = 1 << 20;

}  // namespace

ClientFlow::FileReplay::FileReplay() {
  m_stateMachine.Register(m_loadingReplayArena, {&m_replay, &m_aborted});
  m_stateMachine.Register(m_replay, {&m_aborted, &m_completed});
  m_stateMachine.Register(m_aborted, {});
  m_stateMachine.Register(m_completed, {});
}

bool ClientFlow::FileReplay::Open(const std::string& replayFilePath) {
  std::error_code error;
  if (!std::filesystem::is_regular_file(replayFilePath, error)) return false;
  const uintmax_t size = std::filesystem::file_size(replayFilePath, error);
  m_file.resize(size <= MaxFileSize ? size : 0);
  return bool(std::ifstream(replayFilePath, std::ios::binary)
                  .read(reinterpret_cast<char*>(m_file.data()), std::streamsize(m_file.size())));
}

void ClientFlow::FileReplay::Enter() {
  m_fileReplayStopped = false;
  m_stateMachine.Init(m_loadingReplayArena.TransitionTo());
}

Transition ClientFlow::FileReplay::Update() {
  LogToDebugPanel(m_stateMachine, "ClientFlow->FileReplay", "ClientFlow+FileReplay+");
  const bool isOver = m_stateMachine.IsIn(m_aborted) || m_stateMachine.IsIn(m_completed);
  if (isOver || m_fileReplayStopped) return Owner()->m_states->m_Idle.TransitionTo();
  m_stateMachine.Update();
  return Continue;
}

/// If the arena is still being loaded, it is unloaded as soon as that is finished.
void ClientFlow::FileReplay::Exit() {
  m_stateMachine.Shutdown();
  if (!m_arenaSceneName.empty()) SceneLoader().AddAdditiveSceneOperationRequest(Unloading, m_arenaSceneName, false);
}

/// Reads from the file where the match was played. Fails if this build can't play the match.
bool ClientFlow::FileReplay::ReadMatch() {
  m_arenaSceneName.clear();
  ArenaStartConfig match;
  const auto scenes = AvailableScenesData::GetOrLoadAsset(*Owner()->GetWorld().Get<Content>());
  const bool isRead = ReadReplayFile(m_file, Owner()->Network().Tables().Sizes(), match);
  if (!isRead || !scenes || !scenes->FindArena(match.m_arenaSceneName)) return false;
  m_arenaSceneName = match.m_arenaSceneName;
  Owner()->m_context.m_data.m_lastServerArenaStartConfig = std::move(match);
  return true;
}

ReplayManager& ClientFlow::FileReplay::Replays() const {
  return Owner()->GetWorld().Get<GameManager>()->ReplayManager();
}

// Steps

void ClientFlow::FileReplay::LoadingReplayArena::Enter() {
  m_replayArenaLoaded = false;
  if (!Owner()->ReadMatch()) return;
  Owner()->SceneLoader().AddAdditiveSceneOperationRequest(Loading, Owner()->m_arenaSceneName, true,
                                                          Bind<&LoadingReplayArena::OnArenaSceneLoaded>(this));
}

void ClientFlow::FileReplay::LoadingReplayArena::OnArenaSceneLoaded(const std::string&, Loader::RequestType, bool) {
  m_replayArenaLoaded = true;
}

Transition ClientFlow::FileReplay::LoadingReplayArena::Update() {
  const bool isBroken = Owner()->m_arenaSceneName.empty();
  if (!isBroken && !m_replayArenaLoaded) return Continue;
  if (!isBroken && Owner()->SceneLoader().Arena()) return Owner()->m_replay.TransitionTo();
  Logs::LogError(Logs::Cat::GS, isBroken ? "The replay file is broken." : "The arena of the replay is missing.");
  return Owner()->m_aborted.TransitionTo();
}

void ClientFlow::FileReplay::LoadingReplayArena::Exit() {
  Owner()->SceneLoader().ClearActiveCompletionCallbacks(Bind<&LoadingReplayArena::OnArenaSceneLoaded>(this));
}

void ClientFlow::FileReplay::Replay::Enter() {
  Owner()->Owner()->m_context.m_createMatch();
  Owner()->Replays().InitializeFileReplay();
  EventsContainer::Network::FireAllPlayersReady();
  Owner()->Replays().StartReplay(ReplayType::FileReplay);
}

Transition ClientFlow::FileReplay::Replay::Update() {
  return Owner()->Replays().IsInReplay() ? Continue : Owner()->m_completed.TransitionTo();
}

void ClientFlow::FileReplay::Replay::Exit() { Owner()->Owner()->m_context.m_destroyMatch(); }

}  // namespace Zanter
