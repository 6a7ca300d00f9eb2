/*
 * Plays a recorded match through an inner state machine: the arena named in the file is loaded,
 * then the replay runs in it; a broken file or a missing arena leads to the aborted step. The
 * outer state returns to idle on that step or on a stop request. Open has to come before Enter,
 * because the loading step reads the file as it begins. The steps share the arena's name, and an
 * empty one means that no arena was requested.
 */
#include "client/flow/states/States.h"
#include "client/foundation/events/NetworkEvents.h"
#include "client/startup/boot/AvailableScenesData.h"
#include "client/startup/boot/DataManager.h"
#include "client/startup/boot/Main.h"
#include "engine/type/Enum.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

using enum Loader::RequestType;

Loader& SceneLoader() { return *Main::Instance->Loader(); }

}  // namespace

ClientFlow::FileReplay::FileReplay() {
  m_stateMachine.Register(m_loadingReplayArena, {&m_replay, &m_aborted});
  m_stateMachine.Register(m_replay, {&m_aborted});
  m_stateMachine.Register(m_aborted, {});
}

void ClientFlow::FileReplay::Enter() {
  m_fileReplayStopped = false;
  m_stateMachine.Init(m_loadingReplayArena.TransitionTo());
}

Transition ClientFlow::FileReplay::Update() {
  // Asked before the inner update, so an abort that happens in that update leads to idle on the
  // next one.
  if (m_fileReplayStopped || m_stateMachine.IsIn(m_aborted)) return Owner()->m_states->m_Idle.TransitionTo();
  m_stateMachine.Update();
  return Continue;
}

/// The arena may still be on its way: then it goes as soon as it has come.
void ClientFlow::FileReplay::Exit() {
  m_stateMachine.Shutdown();
  m_reader.Close();
  // Without a name no loading was requested, so there is nothing to unload.
  if (!m_arenaSceneName.empty()) SceneLoader().AddAdditiveSceneOperationRequest(Unloading, m_arenaSceneName, false);
}

/// The file says where the match was played. Only what this build can play counts.
bool ClientFlow::FileReplay::ReadArena() {
  // Cleared first, so that a failed read can't leave the arena of an earlier replay behind.
  m_arenaSceneName.clear();
  const std::string arena = m_reader.ReadText();
  const auto mode = GameModeType(m_reader.ReadInt32());
  const auto scenes = AvailableScenesData::GetOrLoadAsset(*Main::Instance->GetWorld().Get<Content>());
  // One overrun check after both reads covers the name and the mode.
  if (m_reader.HasOverrun() || !scenes || !scenes->FindArena(arena) || NameOf(mode).empty()) return false;
  ArenaStartConfig& config = Main::Instance->DataManager().m_lastServerArenaStartConfig;
  // Both names are set only after all checks, which is why LoadingReplayArena can take an empty
  // one as a broken file.
  config.m_arenaSceneName = m_arenaSceneName = arena;
  config.m_gameMode = mode;
  return true;
}

// Steps --------------------------------------------------------------------------------------------------------------

void ClientFlow::FileReplay::LoadingReplayArena::Enter() {
  m_replayArenaLoaded = false;
  if (!Owner()->ReadArena()) return;
  SceneLoader().AddAdditiveSceneOperationRequest(Loading, Owner()->m_arenaSceneName, true,
                                                 Bind<&LoadingReplayArena::OnArenaSceneLoaded>(this));
}

void ClientFlow::FileReplay::LoadingReplayArena::OnArenaSceneLoaded(const std::string&, Loader::RequestType, bool) {
  m_replayArenaLoaded = true;
}

Transition ClientFlow::FileReplay::LoadingReplayArena::Update() {
  const bool isBroken = Owner()->m_arenaSceneName.empty();
  if (!isBroken && !m_replayArenaLoaded) return Continue;
  // The callback only says that the request has ended, whatever its result; whether there is an
  // arena is asked of the loader.
  if (!isBroken && SceneLoader().Arena()) return Owner()->m_replay.TransitionTo();
  Logs::LogError(Logs::Cat::GS, isBroken ? "The replay file is broken." : "The arena of the replay is missing.");
  return Owner()->m_aborted.TransitionTo();
}

void ClientFlow::FileReplay::LoadingReplayArena::Exit() {
  // Takes the callback back, so that a request that ends later doesn't reach a step that was left.
  SceneLoader().ClearActiveCompletionCallbacks(Bind<&LoadingReplayArena::OnArenaSceneLoaded>(this));
}

/// There is nobody yet who reads the rest of the file, the players, and moves them.
void ClientFlow::FileReplay::Replay::Enter() {
  Main::Instance->CreateGameManager();
  // Raised here because no server takes part, and after the game manager has been created.
  EventsContainer::Network::FireAllPlayersReady();
  Owner()->m_reader.Close();
}

void ClientFlow::FileReplay::Replay::Exit() { Main::Instance->DestroyGameManager(); }

}  // namespace Zanter
