#include "client/game/netcode/connection/ConnectionStates.h"

#include "base/events/GameplayEvents.h"
#include "base/events/NetworkEvents.h"
#include "client/game/customization/dressing/PlayerModelLoader.h"
#include "client/game/netcode/connection/NotificationManager.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/startup/boot/VersionStampData.h"
#include "client/game/startup/scenes/ArenaPreloadManager.h"
#include "engine/app/App.h"
#include "engine/content/Scenes.h"
#include "engine/world/World.h"
#include "shared/assets/AvailableScenesData.h"
#include "shared/match/arena/Arena.h"
#include "shared/match/data/ArenaStartConfig.h"
#include "shared/match/data/GameStartConfig.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include "shared/netcode/messages/session/ArenaStartConfigMessageData.h"
#include "shared/netcode/messages/session/ServerConnectionsUpdatedMessageData.h"
#include "shared/netcode/messages/session/VersionMessageData.h"

namespace Zanter::ConnectionStates {
namespace {

using enum Loader::RequestType;
using enum ZanterResult::Code;
using Id = ZanterMessageGroupIds;

Loader& LoaderOf(const ZanterNetworkManager* connection) { return *connection->Context().m_world.Get<Loader>(); }
PlayerModelLoader& ModelsOf(const ZanterNetworkManager* connection) {
  return *connection->Context().m_world.Get<PlayerModelLoader>();
}
/// Returns the configuration of the match, as the server has sent it.
const ArenaStartConfig& ConfigOf(const ZanterNetworkManager* connection) { return connection->Context().m_match; }

bool CanBeLoaded(const std::string& arenaName, const World& world) {
  const auto scenes = AvailableScenesData::GetOrLoadAsset(*world.Get<Content>());
  const ArenaSceneData* arena = scenes ? scenes->FindArena(arenaName) : nullptr;
  return arena && arena->CanBeLoaded(*world.Get<Scenes>());
}

}  // namespace

// Before the match

Transition Stopped::Update() { return m_requestedStart ? Owner()->States().m_connecting.TransitionTo() : Continue; }

void Connecting::Enter() {
  m_failureTransition.Invalidate();
  m_isConnected = false;
  Owner()->States().m_connected.Forget();
  Owner()->States().m_waitServerArena.Forget();
  Owner()->Connect();
}

Transition Connecting::Update() {
  if (m_failureTransition.IsValid()) return m_failureTransition;
  return m_isConnected ? Owner()->States().m_connected.TransitionTo() : Continue;
}

Connected::Connected(NotificationManager& notifications) {
  notifications.Attach<ServerConnectionsUpdatedMessageData>(m_listener);
}

Transition Connected::Update() {
  Owner()->PingServer();
  return m_listener.GetNext() ? Owner()->States().m_waitServerArena.TransitionTo() : Continue;
}

WaitServerArena::WaitServerArena(NotificationManager& notifications) {
  notifications.Attach<ArenaStartConfigMessageData>(m_listener);
}

void WaitServerArena::Enter() {
  VersionMessageData version;
  version.m_Version = Owner()->Version();
  (void)Owner()->SendC2SZanterMessage(Id::ALL_VERSION_INFO, version, true);
}

Transition WaitServerArena::Update() {
  Owner()->PingServer();
  if (!m_listener.GetNext()) return Continue;
  const bool canBeLoaded = CanBeLoaded(ConfigOf(Owner()).m_arenaSceneName, Owner()->Context().m_world);
  if (canBeLoaded) return Owner()->States().m_loadingArena.TransitionTo();
  return Owner()->States().m_error.TransitionTo(NetworkFlow_MapNotAvailable);
}

// Loading

void LoadingArena::Enter() {
  m_isArenaMissing = false;
  m_onPresetsAndPartsLoadedCounter = 0;
  SetHurried(true);
  const std::string& arena = ConfigOf(Owner()).m_arenaSceneName;
  EventsContainer::Network::FireServerArenaLoadingStarted(arena);
  const auto whenLoaded = Bind<&LoadingArena::OnArenaSceneLoaded>(this);
  ArenaPreloadManager& preload = *Owner()->Context().m_world.Get<ArenaPreloadManager>();
  if (preload.IsPreloading()) {
    preload.TransitionFromPreloadToRealLoad(arena, whenLoaded);
  } else {
    LoaderOf(Owner()).AddAdditiveSceneOperationRequest(Loading, arena, true, whenLoaded);
  }
}

/// While hurried, the app runs many short frames, because loading is spread over frames.
void LoadingArena::SetHurried(bool isHurried) { Owner()->Context().m_world.Get<App>()->SetHurried(isHurried); }

/// The flag in the arguments isn't used, because it is also false if the arena was already loaded.
void LoadingArena::OnArenaSceneLoaded(const std::string&, Loader::RequestType, bool) {
  m_isArenaMissing = !LoaderOf(Owner()).Arena();
  if (m_isArenaMissing) return;
  const auto& pawns = ConfigOf(Owner()).m_playerSpawnInfos;
  const auto localPawn = std::ranges::find(pawns, Owner()->LocalNetworkId(), &SpawnInfoMessageData::m_networkId);
  if (localPawn != pawns.end()) Owner()->Context().m_player.m_playerTeam = (*localPawn)->m_team;
  for (const auto& pawn : pawns) {
    pawn->m_OnPresetsAndPartsLoaded.Add(Bind<&LoadingArena::OnPresetsAndPartsLoaded>(this));
    pawn->LoadPresetAndParts(Owner()->Context().m_world);
  }
}

void LoadingArena::OnPresetsAndPartsLoaded(SpawnInfoMessageData& pawn) {
  pawn.m_OnPresetsAndPartsLoaded.RemoveAllOf(this);
  const auto& pawns = ConfigOf(Owner()).m_playerSpawnInfos;
  if (++m_onPresetsAndPartsLoadedCounter == pawns.size()) ModelsOf(Owner()).CreateMatchPlayerModels(pawns);
}

Transition LoadingArena::Update() {
  if (m_isArenaMissing) return Owner()->States().m_error.TransitionTo(NetworkFlow_MapNotAvailable);
  const size_t pawns = ConfigOf(Owner()).m_playerSpawnInfos.size();
  const bool isEverybodyLoaded =
      pawns > 0 && m_onPresetsAndPartsLoadedCounter == pawns && !ModelsOf(Owner()).IsCreatingModels();
  return isEverybodyLoaded ? Owner()->States().m_arena.TransitionTo() : Continue;
}

/// Removes all callbacks, because loading that is still running must not affect the next match.
void LoadingArena::Exit() {
  SetHurried(false);
  LoaderOf(Owner()).ClearActiveCompletionCallbacks(Bind<&LoadingArena::OnArenaSceneLoaded>(this));
  for (const auto& pawn : ConfigOf(Owner()).m_playerSpawnInfos) pawn->m_OnPresetsAndPartsLoaded.RemoveAllOf(this);
}

// Match

void Arena::Enter() {
  m_ready = m_reachedEndOfMatch = false;
  m_hub.Add<&Arena::OnAllPlayersReady>(EventsContainer::Network::AllPlayersReady, this);
  m_hub.Add<&Arena::OnMatchEndedEvent>(EventsContainer::Gameplay::MatchEnded, this);
}

void Arena::OnMatchEndedEvent() {
  Logs::LogInfo(Logs::Cat::GS, "Arena.OnMatchEndedEvent()");
  m_reachedEndOfMatch = true;
}

Transition Arena::Update() { return m_reachedEndOfMatch ? Owner()->States().m_endOfMatch.TransitionTo() : Continue; }

void Arena::Exit() { m_hub.Clear(); }

void EndOfMatch::Enter() {
  LoaderOf(Owner()).AddAdditiveSceneOperationRequest(Unloading, ConfigOf(Owner()).m_arenaSceneName, false);
}

// Stopping

void Stopping::Enter(ZanterResult result) {
  m_arenaUnloadRequested = false;
  // Also counts a request that hasn't started yet. Otherwise, the arena would be loaded after the match was left.
  const Loader& loader = LoaderOf(Owner());
  const std::string& arena = ConfigOf(Owner()).m_arenaSceneName;
  m_arenaSceneLoadedOrLoading = !arena.empty() && (loader.Arena() || loader.IsProcessingRequest());
  if (m_arenaSceneLoadedOrLoading) Owner()->Context().m_world.Get<ArenaPreloadManager>()->Forget(arena);
  Owner()->CloseConnection(result);
}

Transition Stopping::Update() {
  if (!m_arenaSceneLoadedOrLoading) return Owner()->States().m_stopped.TransitionTo();
  if (!std::exchange(m_arenaUnloadRequested, true)) {
    LoaderOf(Owner()).AddAdditiveSceneOperationRequest(Unloading, ConfigOf(Owner()).m_arenaSceneName, false,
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
