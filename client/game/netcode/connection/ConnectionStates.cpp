#include "client/game/netcode/connection/ConnectionStates.h"

#include "base/events/GameplayEvents.h"
#include "base/events/NetworkEvents.h"
#include "client/game/customization/dressing/PlayerModelLoader.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/netcode/connection/NotificationManager.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/startup/boot/Boot.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/game/startup/scenes/ArenaPreloadManager.h"
#include "engine/app/App.h"
#include "engine/content/Scenes.h"
#include "engine/world/World.h"
#include "shared/assets/AvailableScenesData.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include "shared/netcode/messages/session/ArenaStartConfigMessageData.h"
#include "shared/netcode/messages/session/MatchLoadedClientReadyMessageData.h"
#include "shared/netcode/messages/session/ServerConnectionsUpdatedMessageData.h"
#include "shared/netcode/messages/session/VersionMessageData.h"

namespace Zanter::ConnectionStates {
namespace {

using enum Loader::RequestType;
using enum ZanterResult::Code;
using Id = ZanterMessageGroupIds;

Loader& SceneLoader() { return *Main::Instance->Loader(); }
const ArenaStartConfig& Config() { return Main::Instance->DataManager().m_lastServerArenaStartConfig; }

bool CanBeLoaded(const std::string& arenaName) {
  const World& world = SceneLoader().GetWorld();
  const auto scenes = AvailableScenesData::GetOrLoadAsset(*world.Get<Content>());
  const ArenaSceneData* arena = scenes ? scenes->FindArena(arenaName) : nullptr;
  return arena && arena->CanBeLoaded(*world.Get<Scenes>());
}

/// Loading is spread over many short frames.
void SetHurried(bool isHurried) { SceneLoader().GetWorld().Get<App>()->SetHurried(isHurried); }

}  // namespace

// Before the match ---------------------------------------------------------------------------------------------------

Transition Stopped::Update() { return m_requestedStart ? Owner()->States().m_connecting.TransitionTo() : Continue; }

void Connecting::Enter() {
  m_failureTransition.Invalidate();
  m_isConnected = false;
  Owner()->Connect();
}

Transition Connecting::Update() {
  if (m_failureTransition.IsValid()) return m_failureTransition;
  return m_isConnected ? Owner()->States().m_connected.TransitionTo() : Continue;
}

Connected::Connected() {
  Main::Instance->NotificationManager().Attach<ServerConnectionsUpdatedMessageData>(m_listener);
}

Transition Connected::Update() {
  Owner()->PingServer();
  return m_listener.GetNext() ? Owner()->States().m_waitServerArena.TransitionTo() : Continue;
}

WaitServerArena::WaitServerArena() {
  Main::Instance->NotificationManager().Attach<ArenaStartConfigMessageData>(m_listener);
}

void WaitServerArena::Enter() {
  VersionMessageData version;
  version.m_Version = Boot::Instance->VersionStampData().NetworkVersion();
  (void)Owner()->SendC2SZanterMessage(Id::ALL_VERSION_INFO, version, true);
}

Transition WaitServerArena::Update() {
  Owner()->PingServer();
  if (!m_listener.GetNext()) return Continue;
  if (CanBeLoaded(Config().m_arenaSceneName)) return Owner()->States().m_loadingArena.TransitionTo();
  return Owner()->States().m_error.TransitionTo(NetworkFlow_MapNotAvailable);
}

// Loading ------------------------------------------------------------------------------------------------------------

void LoadingArena::Enter() {
  m_isArenaMissing = false;
  m_onPresetsAndPartsLoadedCounter = 0;
  SetHurried(true);
  const std::string& arena = Config().m_arenaSceneName;
  EventsContainer::Network::FireServerArenaLoadingStarted(arena);
  const auto whenLoaded = Bind<&LoadingArena::OnArenaSceneLoaded>(this);
  if (ArenaPreloadManager& preload = Main::Instance->ArenaPreloadManager(); preload.IsPreloading()) {
    preload.TransitionFromPreloadToRealLoad(arena, whenLoaded);
  } else {
    SceneLoader().AddAdditiveSceneOperationRequest(Loading, arena, true, whenLoaded);
  }
}

/// The flag won't do: it is also false when the arena was there before.
void LoadingArena::OnArenaSceneLoaded(const std::string&, Loader::RequestType, bool) {
  m_isArenaMissing = !SceneLoader().Arena();
  if (m_isArenaMissing) return;
  for (const auto& pawn : Config().m_playerSpawnInfos) {
    if (pawn->m_networkId != Owner()->LocalNetworkId()) continue;
    Main::Instance->DataManager().m_lastGameStartConfig.m_playerTeam = pawn->m_team;
    break;
  }
  for (const auto& pawn : Config().m_playerSpawnInfos) {
    pawn->m_OnPresetsAndPartsLoaded.Add(Bind<&LoadingArena::OnPresetsAndPartsLoaded>(this));
    pawn->LoadPresetAndParts(SceneLoader().GetWorld());
  }
}

void LoadingArena::OnPresetsAndPartsLoaded(SpawnInfoMessageData& pawn) {
  pawn.m_OnPresetsAndPartsLoaded.RemoveAllOf(this);
  if (++m_onPresetsAndPartsLoadedCounter == Config().m_playerSpawnInfos.size()) {
    Main::Instance->PlayerModelLoader().CreateMatchPlayerModels(Config().m_playerSpawnInfos);
  }
}

Transition LoadingArena::Update() {
  if (m_isArenaMissing) return Owner()->States().m_error.TransitionTo(NetworkFlow_MapNotAvailable);
  const size_t pawns = Config().m_playerSpawnInfos.size();
  const bool isEverybodyLoaded =
      pawns > 0 && m_onPresetsAndPartsLoadedCounter == pawns && !Main::Instance->PlayerModelLoader().IsCreatingModels();
  return isEverybodyLoaded ? Owner()->States().m_arena.TransitionTo() : Continue;
}

/// Whatever is still on its way doesn't count for the next match.
void LoadingArena::Exit() {
  SetHurried(false);
  SceneLoader().ClearActiveCompletionCallbacks(Bind<&LoadingArena::OnArenaSceneLoaded>(this));
  for (const auto& pawn : Config().m_playerSpawnInfos) pawn->m_OnPresetsAndPartsLoaded.RemoveAllOf(this);
}

// The match ----------------------------------------------------------------------------------------------------------

void Arena::Enter() {
  m_ready = m_reachedEndOfMatch = false;
  EventsContainer::Network::AllPlayersReady.Subscribe<&Arena::OnAllPlayersReady>(this);
  EventsContainer::Gameplay::MatchEnded.Subscribe<&Arena::OnMatchEndedEvent>(this);

  Main::Instance->CreateGameManager();
  const Ref<GameManager> match = Main::Instance->GameManager();
  if (!match->GameMode()) return;
  match->SpawnPlayersAndBots();
  match->InitializePools();
  match->CommitNetworkObjects();

  MatchLoadedClientReadyMessageData loaded;
  (void)Owner()->SendC2SZanterMessage(Id::C2S_MATCH_LOADED_CLIENT_READY, loaded, true);
}

void Arena::OnMatchEndedEvent() {
  Logs::LogInfo(Logs::Cat::GS, "Arena.OnMatchEndedEvent()");
  m_reachedEndOfMatch = true;
}

Transition Arena::Update() {
  if (!Main::Instance->GameManager()->GameMode()) {
    return Owner()->States().m_error.TransitionTo(NetworkFlow_MapNotAvailable);
  }
  return m_reachedEndOfMatch ? Owner()->States().m_endOfMatch.TransitionTo() : Continue;
}

void Arena::Exit() {
  EventsContainer::Network::AllPlayersReady.Unsubscribe<&Arena::OnAllPlayersReady>(this);
  EventsContainer::Gameplay::MatchEnded.Unsubscribe<&Arena::OnMatchEndedEvent>(this);
  Main::Instance->DestroyGameManager();
}

void EndOfMatch::Enter() {
  Main::Instance->CreatePostMatchManager();
  SceneLoader().AddAdditiveSceneOperationRequest(Unloading, Config().m_arenaSceneName, false);
}

void EndOfMatch::Exit() { Main::Instance->DestroyPostMatchManager(); }

// The way out --------------------------------------------------------------------------------------------------------

void Stopping::Enter(ZanterResult result) {
  m_arenaUnloadRequested = false;
  // A request that hasn't begun yet counts as well, or the arena would come when nobody wants it any more.
  const bool mayCome = !Config().m_arenaSceneName.empty() && SceneLoader().IsProcessingRequest();
  m_arenaSceneLoadedOrLoading = SceneLoader().Arena() || mayCome;
  Owner()->CloseConnection(result);
  // Also those that were dressed for a match that never began.
  if (!Main::Instance->ClientFlow().IsAfterMatch()) Main::Instance->PlayerModelLoader().DestroyAllModels();
}

Transition Stopping::Update() {
  if (!m_arenaSceneLoadedOrLoading) return Owner()->States().m_stopped.TransitionTo();
  if (!std::exchange(m_arenaUnloadRequested, true)) {
    SceneLoader().AddAdditiveSceneOperationRequest(Unloading, Config().m_arenaSceneName, false,
                                                   Bind<&Stopping::OnArenaSceneUnloaded>(this));
  }
  return Continue;
}

void Stopping::OnArenaSceneUnloaded(const std::string&, Loader::RequestType, bool) {
  m_arenaSceneLoadedOrLoading = false;
}

void Error::Enter(ZanterResult result) {
  m_Error = result;
  Owner()->ErrorTriggered.Raise(*Owner(), ErrorInfo(std::move(result), ErrorSeverity::Normal));
}

Transition Error::Update() { return Owner()->States().m_stopping.TransitionTo(m_Error); }

}  // namespace Zanter::ConnectionStates
