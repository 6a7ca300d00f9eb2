#include "client/game/match/root/GameManager.h"

#include "base/core/ZanterBehaviourManager.h"
#include "base/debug/DebugPanel.h"
#include "base/events/GameplayEvents.h"
#include "base/events/NetworkEvents.h"
#include "base/logging/Logs.h"
#include "client/game/abilities/projectiles/ProjectileManager.h"
#include "client/game/abilities/view/Telegraph.h"
#include "client/game/input/brain/BrainClient.h"
#include "client/game/match/camera/CameraHandler.h"
#include "client/game/match/modes/GameModeView.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/match/show/AnnouncerManager.h"
#include "client/game/match/spawning/RespawnManager.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/pawn/drone/DroneBHV.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/game/startup/scenes/Loader.h"
#include "client/game/vfx/effects/GameFXUtils.h"
#include "engine/content/Content.h"
#include "engine/physics/Physics.h"
#include "engine/world/World.h"
#include "shared/abilities/data/AbilityPoolSettings.h"
#include "shared/bots/navigation/ArenaNavigation.h"
#include "shared/match/arena/Arena.h"
#include "shared/match/arena/GameModeItemManager.h"
#include "shared/match/data/GameManagerStartupPhaseEnded.h"
#include "shared/match/modes/GameModeBlueprintBase.h"
#include "shared/match/replay/ReplayFile.h"
#include "shared/match/spawning/SpawnPoint.h"
#include "shared/match/spawning/SpawningUtilities.h"
#include "shared/netcode/messages/match/CameraOverrideMessageData.h"
#include "shared/netcode/messages/match/GameModeMatchInfoMessageData.h"
#include "shared/netcode/messages/match/GivePlayerControlMessageData.h"
#include "shared/netcode/messages/match/PawnSuspensionMessageData.h"
#include "shared/netcode/messages/match/SetMatchScoreMessageData.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include "shared/netcode/messages/pawn/DroneStateMessageData.h"
#include "shared/netcode/messages/session/MatchLoadedClientReadyMessageData.h"

#include <algorithm>

namespace Zanter {
namespace {

/// Builds the navigation mesh in a background thread. Only aim markers use it, and it is finished long before the doors
/// open.
Routine BakeNavigationAside(std::reference_wrapper<const CollisionWorld> walls, Bounds space,
                            Callback<void(std::shared_ptr<const NavigationMesh>)> whenBaked) {
  auto baking = Background(ArenaNavigationBaker(walls, space));
  auto baked = co_await baking;
  whenBaked(std::move(baked));
}

}  // namespace

// Start and end

void GameManager::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, true, 1000, 1000);
  CommandTickLoop::IMatch& match = *this;
  m_tickLoop.emplace(match, Connection());
}

ZanterNetworkManager& GameManager::Connection() const { return *GetWorld().Get<ZanterNetworkManager>(); }
const ArenaStartConfig& GameManager::Config() const {
  return GetWorld().Get<DataManager>()->m_lastServerArenaStartConfig;
}

void GameManager::InitializeGameManager() {
  HandleMessages();
  Listen<&GameManager::OnAllPlayersReady>(EventsContainer::Network::AllPlayersReady);
  Logs::LogAlways(Logs::Cat::GAMEMANAGER, "Debug data: {0}", Config().m_UseNetworkDebugData);
  Listen<&GameManager::OnMatchEnded>(EventsContainer::Gameplay::MatchEnded);
  GameManagerStartupPhaseEnded::NotificationReceivedEvent.Add(Bind<&GameManager::OnStartupPhaseEnded>(this));
  m_replayManager.Initialize(GetNode(), *GetWorld().Get<GlobalConfigsAsset>());
  m_notifications.Initialize();
  m_tables = *GetWorld().Get<PawnUtils>();
  m_gameFXPooler.Initialize(&GetNode());
  m_ProjectileManager = GetNode().Find<Zanter::ProjectileManager>();
  if (m_ProjectileManager) {
    m_ProjectileManager->Initialize(*this, m_ProjectilePoolManager);
  } else {
    Logs::LogError(Logs::Cat::GAMEPLAY, "ProjectileManager was not found on the GameManager");
  }
  m_announcerManager = GetNode().Find<Zanter::AnnouncerManager>();
  if (m_announcerManager) {
    m_announcerManager->Initialize();
  } else {
    Logs::LogError(Logs::Cat::SOUND, "Announcer Manager was not found on the GameManager");
  }
  m_RespawnManager = GetNode().Find<Zanter::RespawnManager>();
  if (!m_RespawnManager) { Logs::LogError(Logs::Cat::GAMEPLAY, "RespawnManager was not found on the GameManager"); }
  GetWorld().Get<GameModeItemManager>()->RegisterNetworkItems(m_networkObjects);
  SpawnGameMode();
  // Subscribed after creating the game mode, because a mode that starts immediately must not count as playing.
  Listen<&GameManager::OnEntranceStart>(EventsContainer::Gameplay::EntranceStart);
  Listen<&GameManager::OnMatchStarted>(EventsContainer::Gameplay::MatchStarted);
  Listen<&GameManager::OnSuspendPawn>(EventsContainer::Gameplay::SuspendPawn);
  m_botCurveTarget = GetNode().AddChild("Bot Curve target");
  m_AreManagersInitialized = true;
  EventsContainer::Gameplay::FireGameManagerReady(this);
  Logs::LogAlways(Logs::Cat::GAMEMANAGER, "Game Manager Initialized.");
}

void GameManager::HandleMessages() {
  using enum ZanterMessageGroupIds;
  MessageDispatch& messages = Connection().Messages();
  messages.Handle<&GameManager::ReceiveServerGameState>(S2C_GAME_STATE_UPDATED, this);
  messages.Handle<&GameManager::ReceiveDroneStateMessageData>(S2C_GAME_DRONE_STATE, this);
  messages.Handle<&GameManager::ReceiveCameraOverrideMessageData>(S2C_CAMERA_OVERRIDE, this);
  messages.Handle<&GameManager::GiveControlToPlayer>(S2C_GIVE_PLAYER_CONTROL, this);
  messages.Handle<&GameManager::OnSpawnNpc>(S2C_SPAWN_NPC, this);
  messages.Handle<&GameManager::OnPawnSuspension>(S2C_SUSPEND_PAWN, this);
  messages.Handle<&GameManager::SetLocalGameOptions>(S2C_GAMEMODE_CURRENT_PARAMETERS, this);
  messages.Handle<&GameManager::HandleMatchEndedMessage>(S2C_MATCH_ENDED, this);
}

void GameManager::JoinMatch() {
  if (!m_gameMode) return Connection().Disconnect(ZanterResult::Code::NetworkFlow_MapNotAvailable);
  SpawnPlayersAndBots();
  InitializePools();
  CommitNetworkObjects();
  MatchLoadedClientReadyMessageData loaded;
  (void)Connection().SendC2SZanterMessage(ZanterMessageGroupIds::C2S_MATCH_LOADED_CLIENT_READY, loaded, true);
}

void GameManager::SpawnGameMode() {
  const Ref<Arena> arena = GetWorld().Get<Loader>()->Arena();
  const GameModeType type = Config().m_gameMode;
  m_gameModeBlueprint = arena ? arena->GetGameModeBlueprintByType(type) : nullptr;
  if (!m_gameModeBlueprint) {
    return Logs::LogError(Logs::Cat::GAMEMANAGER, "No game mode blueprint found for type {0} in arena {1}", type,
                          arena ? arena->FriendlyName() : "");
  }
  const Ref<GameModeView> view = GameModeView::Of(m_gameModeBlueprint);
  m_gameMode = view ? GetWorld().Instantiate(view->GameModePrefab(), {.m_parent = &GetNode()}) : nullptr;
}

void GameManager::InitializePools() {
  std::vector<RuntimeNetworkedTemplatePoolSettings::Skater> skaters;
  std::vector<const PawnSettings*> pawns;
  for (const Ref<ProtoNetworkComponent>& pawn : AllPlayersList()) {
    const PawnSettings& settings = pawn->PawnProto()->Settings();
    pawns.push_back(&settings);
    skaters.push_back({settings.Name(), settings.m_NetworkedTemplatePoolSettings});
  }
  m_AbilityPoolManager.InitializePools(m_tables.m_GlobalConfigs->m_AbilityStatePoolSettings.Get(), pawns);
  m_AbilityParametersPoolManager.InitializePools(pawns);
  m_ProjectilePoolManager.InitializePools(*this, RuntimeProjectilePoolSettings(pawns));
  const RuntimeNetworkedTemplatePoolSettings visuals(skaters);
  m_NetworkedTemplatePoolManager.InitializePools(GetWorld(), visuals);
  const GlobalConfigsAsset& configs = *m_tables.m_GlobalConfigs;
  GameFXUtils::InitVfxPools(m_gameFXPooler, *GetWorld().Get<Content>(), configs);
  if (configs.m_TelegraphSettings) configs.m_TelegraphSettings->InitVfxPools(m_gameFXPooler, visuals);
  if (const std::optional<Bounds> space = PlayableSpace()) {
    const auto keep = [this](std::shared_ptr<const NavigationMesh> baked) { m_navigation = std::move(baked); };
    Run(BakeNavigationAside(Collision(), *space, Bind(this, keep)));
  }
}

void GameManager::CommitNetworkObjects() {
  m_networkObjects.Commit();
  Connection().Tables().LogForMatch("Client", Connection().Reader().m_Context.m_Positions, m_networkObjects.Ids());
}

void GameManager::DestroyGameManager() {
  if (!std::exchange(m_AreManagersInitialized, false)) return;
  Logs::LogWarning(Logs::Cat::GS, "Destroying GameManager");
  // Null while Main is being destroyed.
  ZanterBehaviourManager* const behaviours = ZanterBehaviourManager::s_RBMInstance;
  if (behaviours && behaviours->IsPaused()) behaviours->Unpause();  // otherwise, the next match would be paused
  EventsContainer::Gameplay::FireGameManagerDestroyed(this);
  StopListening();
  ReleaseControl();
  m_expectedNpcs.clear();
  m_pawns.DestroyAll();
  m_ForceSystems.Clear();
  m_notifications.Shutdown();
  m_networkObjects.Shutdown();
  m_replayManager.TearDown();
  GameManagerStartupPhaseEnded::NotificationReceivedEvent.RemoveAllOf(this);
}

void GameManager::OnDestroying() {
  DestroyGameManager();
  Logs::LogWarning(Logs::Cat::GS, "OnDestroying GameManager - Destroying Pools");
  m_AbilityPoolManager.DestroyPools();
  m_AbilityParametersPoolManager.DestroyPools();
  m_ProjectilePoolManager.DestroyPools();
  m_NetworkedTemplatePoolManager.DestroyPools();
}

void GameManager::OnStartupPhaseEnded(const GameManagerStartupPhaseEnded&) {
  m_CurrentPhase = GameManagerPhase::Running;
  Logs::LogAlways(Logs::Cat::GAMEMANAGER, "Startup phase finished");
}

bool GameManager::IsInReplay() {
  const Ref<GameManager> match = Main::Instance ? Main::Instance->GameManager() : nullptr;
  return match && match->m_replayManager.IsInReplay();
}

bool GameManager::IsSinglePlayerGameMode() {
  return Main::Instance &&
         Main::Instance->DataManager().m_lastServerArenaStartConfig.m_gameMode == GameModeType::Tutorial;
}

void GameManager::SetLocalGameOptions(const GameModeMatchInfoMessageData& options) {
  if (m_gameMode) m_gameMode->SetLocalGameOptions(options);
}

void GameManager::HandleMatchEndedMessage(Bytes bytes) {
  Logs::LogInfo(Logs::Cat::GAMEPLAY, "ZanterNetworkManager.HandleReceivedBinaryMessages() - MatchEnded");
  if (m_gameMode) return m_gameMode->HandleMatchEndedMessage(bytes, Connection().Reader());
  Logs::LogWarning(Logs::Cat::GAMEMANAGER, "The match has ended without a game mode.");
  EventsContainer::Gameplay::FireMatchEnded();
}

/// Writes the replay file in the background. The match doesn't wait for the disk, and also ends if the disk is full.
static Routine KeepReplay(Files files, Buffer replay) {
  auto writing = Background([files, replay] { return files.WriteAtomically("replay.rpy", TextOf(replay)); });
  const Files::Result written = co_await writing;
  if (!written) Logs::LogError(Logs::Cat::GAMEMANAGER, "The replay file can't be written: {0}", written.m_error);
}

void GameManager::OnMatchEnded() { GetWorld().Run(KeepReplay(*GetWorld().Get<Files>(), WriteReplayFile(Config()))); }

// Pawns

void GameManager::SpawnPlayersAndBots() {
  const GameModeOptions& options = m_gameMode->CurrentGameModeOptions();
  m_pawns.Prepare(options.m_NumberOfTeams, options.m_PlayersPerTeam);
  for (const auto& spawnInfo : Config().m_playerSpawnInfos) Spawn(*spawnInfo);
}

void GameManager::Spawn(const SpawnInfoMessageData& spawnInfo) {
  if (spawnInfo.IsDrone()) return SpawnDrone(spawnInfo);
  const PawnDescriptor* descriptor = m_tables.ResolvePawnDescriptor(spawnInfo.m_pawnDescriptorID);
  if (spawnInfo.m_team >= GetTeamCount()) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "Pawn {0} is in team {1}, which doesn't exist - spawn failed",
                          spawnInfo.m_networkId, spawnInfo.m_team);
  }
  // The server's scoreboard contains a row for each player, even if the pawn has no body. Characters that belong to the
  // arena have none.
  if (!spawnInfo.m_isReplacementBot ||
      BehaviorData::ReplacesPlayer(m_tables.m_BehaviorData.Resolve(spawnInfo.m_behaviorDataID))) {
    m_gameMode->RegisterForScore(spawnInfo.m_networkId, spawnInfo.m_team);
  }

  if (!descriptor) {
    return Logs::LogError(Logs::Cat::GAMEPLAY,
                          "GameManager - Trying to spawn a Pawn with an invalid PawnDescriptor ID - spawn failed.");
  }
  if (!descriptor->m_PawnTemplate) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "GameManager - There is not valid PawnPrefab in {0} - spawn failed",
                          descriptor->m_DisplayName);
  }
  m_pawns.Add(MakePawn(spawnInfo, descriptor->m_PawnTemplate));
}

void GameManager::SpawnDrone(const SpawnInfoMessageData& spawnInfo) {
  const Ref<Node> body = MakeBody(spawnInfo, m_tables.m_GlobalConfigs->m_dronePlayerTemplate);
  const Ref<DroneNetworkComponent> drone = body->Find<DroneNetworkComponent>();
  drone->InitializePawn(spawnInfo);
  m_pawns.AddDrone(spawnInfo.m_networkId, drone);
}

Ref<ProtoNetworkComponent> GameManager::MakePawn(const SpawnInfoMessageData& spawnInfo, const Ref<Node>& bodyTemplate) {
  const Ref<ProtoNetworkComponent> pawn = MakeBody(spawnInfo, bodyTemplate)->Add<ProtoNetworkComponent>();
  pawn->InitializePawn(spawnInfo);
  if (spawnInfo.m_startSuspended) SpawningUtilities::SuspendPawn(*pawn->PawnProto());
  return pawn;
}

Ref<Node> GameManager::MakeBody(const SpawnInfoMessageData& spawnInfo, const Ref<Node>& bodyTemplate) {
  const Pose pose{spawnInfo.m_position, spawnInfo.m_rotation.Normalized()};
  return GetWorld().Instantiate(bodyTemplate, {.m_parent = &GetNode(), .m_pose = pose});
}

void GameManager::OnSpawnNpc(const SpawnInfoMessageData& message) {
  SpawnNpc(std::make_shared<SpawnInfoMessageData>(message));
}

void GameManager::SpawnNpc(const std::shared_ptr<SpawnInfoMessageData>& spawnInfo) {
  m_expectedNpcs.push_back(spawnInfo);
  spawnInfo->m_OnPresetsAndPartsLoaded.Add(Bind<&GameManager::OnNpcLoaded>(this));
  spawnInfo->LoadPresetAndParts(GetWorld());
}

void GameManager::OnNpcLoaded(SpawnInfoMessageData& spawnInfo) {
  spawnInfo.m_OnPresetsAndPartsLoaded.RemoveAllOf(this);
  const auto expected = std::ranges::find(m_expectedNpcs, &spawnInfo, &std::shared_ptr<SpawnInfoMessageData>::get);
  if (expected == m_expectedNpcs.end()) return;
  const std::shared_ptr<SpawnInfoMessageData> kept = *expected;  // still used in this function
  m_expectedNpcs.erase(expected);
  MakePawn(spawnInfo, m_tables.m_GlobalConfigs->m_humanPlayerTemplate);
}

void GameManager::OnPawnSuspension(const PawnSuspensionMessageData& message) {
  const uint32_t pawn = message.m_PawnNetworkID;
  message.m_Suspend ? SpawningUtilities::SuspendPawn(*this, pawn) : SpawningUtilities::UnsuspendPawn(*this, pawn);
}

void GameManager::OnPawnLeaves(PawnProto& pawn) {
  if (!m_AreManagersInitialized) return;  // all pawns are being removed
  if (m_gameMode && m_pawns.Has(pawn) && pawn.IsPlayerOrPlayerReplacement()) {
    m_gameMode->UnregisterForScore(pawn.NetworkID(), pawn.GetTeamId());
  }
  if (&pawn == LocalPawnProto()) ReleaseControl();
}

void GameManager::ReleaseControl() {
  if (std::exchange(m_localPawn, {})) EventsContainer::Network::FireControlReleased();
}

PawnProto* GameManager::GetPawnProtoFromNetworkID(uint32_t networkId) const {
  const Ref<ProtoNetworkComponent> component = m_pawns.Find(networkId);
  return component ? component->PawnProto() : nullptr;
}

PawnProto* GameManager::LocalPawnProto() const { return m_localPawn ? m_localPawn->PawnProto() : nullptr; }

uint8_t GameManager::LocalPawnProtoTeamID() const {
  const PawnProto* localPawn = LocalPawnProto();
  return localPawn ? localPawn->GetTeamId() : GameModeScoreboard::NoTeam;
}

uint8_t GameManager::CompetingTeam() const {
  return m_MatchState == MatchState::Playing ? LocalPawnProtoTeamID() : GameModeScoreboard::NoTeam;
}

void GameManager::GiveControlToPlayer(const GivePlayerControlMessageData& control) {
  const Ref<ProtoNetworkComponent> pawn = m_pawns.Find(control.m_networkID);
  const Ref<DroneNetworkComponent> drone = m_pawns.FindDrone(control.m_networkID);
  if (!pawn && !drone) return;
  // The old brain must go first: removing it unbinds the camera, which the new brain then binds again.
  if (m_controlledPawn) m_controlledPawn->SetBrain(nullptr);
  m_IsLocalPlayerDrone = false;
  if (pawn) m_localPawn = pawn;
  m_controlledPawn = pawn ? Ref<PawnNetworkComponent>(pawn) : Ref<PawnNetworkComponent>(drone);
  m_controlledPawn->GiveControl(control.m_EnableLocalPrediction);
  m_controlledPawn->SetBrain(MakePlayersBrain(*m_controlledPawn->Pawn(), AllPlayersList()));
  EventsContainer::Network::FireControlGivenToPlayer(LocalPawnProto());
}

// Developer commands

void GameManager::SpawnNpcFromClient(uint8_t team, uint8_t behaviorType, std::string name) {
  SpawnInfoMessageData npc;
  npc.m_team = team;
  npc.m_behaviorType = behaviorType;
  npc.m_name = std::move(name);
  if (m_IsLocalPlayerDrone) {
    const Ref<SpawnPoint> point = m_RespawnManager->GetSpawnPointForTeam(team);
    if (!point) return;
    npc.m_position = point->GetNode().Position();
    npc.m_rotation = point->GetNode().Rotation();
  } else {
    const PawnProto* localPawn = LocalPawnProto();
    if (!localPawn) return;
    const Node& body = *localPawn->ProtoBB().CurrentProtoVisual();
    npc.m_position = body.Position() + body.Up();
    npc.m_rotation = body.Rotation();
  }
  (void)Connection().SendC2SZanterMessage(ZanterMessageGroupIds::C2S_SPAWN_NPC, npc, true);
}

void GameManager::SetScore(uint8_t teamAScore, uint8_t teamBScore) {
  SetMatchScoreMessageData score;
  score.m_teamAScore = teamAScore;
  score.m_teamBScore = teamBScore;
  (void)Connection().SendC2SZanterMessage(ZanterMessageGroupIds::C2S_SET_MATCH_SCORE, score, true);
}

// ISimulationWorld

double GameManager::EngineTime() const { return GetWorld().GetTime().Total(); }
std::vector<PawnProto*> GameManager::Pawns() const {
  std::vector<PawnProto*> pawns;
  for (const Ref<ProtoNetworkComponent>& pawn : AllPlayersList()) {
    if (pawn && pawn->PawnProto()) pawns.push_back(pawn->PawnProto());
  }
  return pawns;
}
CollisionWorld& GameManager::Collision() { return Physics::Of(GetWorld()); }
FriendlyFire GameManager::FriendlyFireRules() const {
  if (!m_gameMode) return {};
  return {m_gameMode->IsFriendlyFireOn(), m_gameMode->CurrentGameModeOptions().m_FriendlyFireDamageMultiplier};
}
std::optional<Bounds> GameManager::PlayableSpace() const {
  const Ref<Arena> arena = GetWorld().Get<Loader>()->Arena();
  return arena ? arena->PlayableSpace() : std::nullopt;
}

// Command ticks

void GameManager::OnUpdate(float deltatime) {
  const double realTime = GetWorld().GetTime().RealTotal();
  m_tickLoop->MeasureFrame(realTime);
  const bool isSpectator = !m_localPawn && m_IsLocalPlayerDrone && m_controlledPawn;
  if (m_localPawn) m_tickLoop->ClientCommandTick(*m_localPawn, realTime);
  if (isSpectator) m_tickLoop->SpectatorCommandTick(*m_controlledPawn);
  if (m_gameMode && (m_localPawn || isSpectator)) m_gameMode->OnCommandTick(CommandTime());
  if (m_isReplayEnabled) m_replayManager.OnUpdate(deltatime);
  if (m_announcerManager) m_announcerManager->OnUpdate(deltatime);
  if (DebugPanel::Enabled() && Logs::IsLogCatActive(Logs::Cat::CCC)) {
    DebugPanel::Log("Ping", "PlayerLocal", Connection().GetAverageNetworkPing());
  }
  m_ForceSystems.OnUpdate(deltatime);
  m_gameFXPooler.Update();
}

void GameManager::TickUnpredictedPawns(const GameTime& predictedTime) {
  if (!m_isPlayerInMatch) return;
  for (const Ref<ProtoNetworkComponent>& pawn : m_pawns.Active()) {
    if (pawn && !pawn->IsPredictionEnabled()) pawn->OnCommandTick(predictedTime);
  }
  if (m_ProjectileManager) m_ProjectileManager->OnCommandTick(predictedTime);
}

// Snapshots

void GameManager::ReceiveServerGameState(Bytes snapshot) {
  m_tickLoop->ReceiveServerGameState(snapshot, GetWorld().GetTime().RealTotal());
}

void GameManager::ReceiveDroneStateMessageData(const DroneStateMessageData& message) {
  const Ref<DroneNetworkComponent> drone = m_pawns.FindDrone(message.m_droneState.m_droneNetworkId);
  if (drone) drone->OnDroneState(message.m_droneState);
}

void GameManager::ReceiveCameraOverrideMessageData(const CameraOverrideMessageData& message) {
  const PawnProto* pawn = GetPawnProtoFromNetworkID(message.m_ProtoNetworkID);
  CameraHandler* camera = pawn ? CameraHandler::Of(*pawn) : nullptr;
  if (camera) camera->SetRotationOverride(message.m_Rotation);
}

void GameManager::ReceiveProtoStateMessageData(const ProtoStateRemoteMessageData& other) {
  const Ref<ProtoNetworkComponent> pawn = m_pawns.Find(other.m_CommonStateData.m_ProtoNetworkId);
  if (pawn) pawn->LoadProtoState(other, LastAppliedServerTick());
  if (other.m_CollisionLayer == CollisionLayer::Player) {
    m_skaterHistory.Add(LastAppliedServerTick(),
                        {other.m_CommonStateData.m_ProtoNetworkId, other.m_CommonStateData.m_Position});
  }
}

void GameManager::ApplyState(const RespawnMessageData& respawns) {
  if (m_RespawnManager) m_RespawnManager->ApplyState(respawns);
  m_gameMode->ApplyState();
}

void GameManager::ReadAndApplyNetworkObjectMessageData(ZanterPacketReader& packet) {
  m_networkObjects.ReadMessageData(packet, LastAppliedServerTick());
}

void GameManager::ReadAndApplyNetworkNotifications(ZanterPacketReader& packet) {
  m_notifications.ReceiveNotifications(packet);
}

}  // namespace Zanter
