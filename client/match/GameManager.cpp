/*
 * Runs a match on the client, from its setup through its command ticks to its end. Pawns are made
 * from the server's spawn infos, and one of them may be given to the player. A snapshot is only
 * stored when it arrives; the command tick, which runs while there is a local pawn, applies it
 * after moving the clocks, then predicts and sends the player's commands. Within that tick
 * m_CommandTime changes between render time and predicted time, so the order of the steps matters.
 */
#include "client/match/GameManager.h"

#include "client/flow/ClientFlow.h"
#include "client/foundation/core/ZanterBehaviourManager.h"
#include "client/foundation/events/GameplayEvents.h"
#include "client/foundation/events/NetworkEvents.h"
#include "client/input/BrainClient.h"
#include "client/match/Arena.h"
#include "client/match/GameManagerStartupPhaseEnded.h"
#include "client/match/GameModeBlueprintBase.h"
#include "client/match/GameModeItemManager.h"
#include "client/match/ReplayFile.h"
#include "client/match/RespawnManager.h"
#include "client/match/SpawnPoint.h"
#include "client/match/SpawningUtilities.h"
#include "client/netcode/ZanterNetworkManager.h"
#include "client/netcode/messages/GivePlayerControlMessageData.h"
#include "client/netcode/messages/SetMatchScoreMessageData.h"
#include "client/netcode/messages/SpawnInfoMessageData.h"
#include "client/pawn/LerpedMovementSystemHandler.h"
#include "client/pawn/NaiveReplicaMovementSystemHandler.h"
#include "client/pawn/ProtoNetworkComponent.h"
#include "client/startup/boot/Boot.h"
#include "client/startup/boot/DataManager.h"
#include "client/startup/boot/Loader.h"
#include "client/startup/boot/Main.h"
#include "client/startup/logging/Logs.h"
#include "engine/content/Content.h"
#include "engine/physics/Physics.h"
#include "engine/world/World.h"

#include <algorithm>

namespace Zanter {
namespace {

/// A jump of the clock fills in so many commands at most.
constexpr int32_t MostStoredCommands = PawnPrediction::CommandClientBufferSize;

/// After half a year. Clocks that run ahead of the server still have room then.
constexpr int32_t LastPossibleTick = 1 << 30;

ZanterNetworkManager& Connection() { return Main::Instance->NetworkManager(); }
const ArenaStartConfig& Config() { return Main::Instance->DataManager().m_lastServerArenaStartConfig; }

}  // namespace

// From the beginning to the end --------------------------------------------------------------------------------------

void GameManager::InitializeGameManager() {
  EventsContainer::Network::AllPlayersReady.Subscribe<&GameManager::OnAllPlayersReady>(this);
  Logs::LogAlways(Logs::Cat::GAMEMANAGER, "Debug data: {0}", Config().m_UseNetworkDebugData);
  EventsContainer::Gameplay::MatchEnded.Subscribe<&GameManager::OnMatchEnded>(this);
  GameManagerStartupPhaseEnded::NotificationReceivedEvent.Add(Bind<&GameManager::OnStartupPhaseEnded>(this));
  m_replayManager.Initialize(GetNode(), *Main::Instance->GlobalConfigsAsset());
  m_notifications.Initialize();
  // Spawn and OnNpcLoaded resolve the ids of descriptors and behaviours through these tables, so
  // they have to be there before the first pawn.
  m_tables = PawnTables(*GetWorld().Get<Content>(), Main::Instance->GlobalConfigsAsset());
  m_gameFXPooler.Initialize(&GetNode());
  m_RespawnManager = GetNode().Find<Zanter::RespawnManager>();
  if (!m_RespawnManager) { Logs::LogError(Logs::Cat::GAMEPLAY, "RespawnManager was not found on the GameManager"); }
  Main::Instance->GameModeItemManager().RegisterNetworkItems(m_networkObjects);
  SpawnGameMode();
  // After the mode, so that one that starts at once doesn't count as playing.
  EventsContainer::Gameplay::EntranceStart.Subscribe<&GameManager::OnEntranceStart>(this);
  EventsContainer::Gameplay::MatchStarted.Subscribe<&GameManager::OnMatchStarted>(this);
  EventsContainer::Gameplay::SuspendPawn.Subscribe<&GameManager::OnSuspendPawn>(this);
  m_botCurveTarget = GetNode().AddChild("Bot Curve target");
  // From here on DestroyGameManager has something to undo, and OnPawnLeaves heeds a pawn that
  // leaves.
  m_AreManagersInitialized = true;
  // Listeners may use the manager at once, so this waits until all of the above is set up.
  EventsContainer::Gameplay::FireGameManagerReady(this);
  Logs::LogAlways(Logs::Cat::GAMEMANAGER, "Game Manager Initialized.");
}

void GameManager::SpawnGameMode() {
  const Ref<Arena> arena = Main::Instance->Loader()->Arena();
  const GameModeType type = Config().m_gameMode;
  m_gameModeBlueprint = arena ? arena->GetGameModeBlueprintByType(type) : nullptr;
  // Without an arena or a fitting blueprint, m_gameMode stays empty. SetLocalGameOptions,
  // HandleMatchEndedMessage and the end of the command tick allow for that.
  if (!m_gameModeBlueprint) {
    return Logs::LogError(Logs::Cat::GAMEMANAGER, "No game mode blueprint found for type {0} in arena {1}", type,
                          arena ? arena->FriendlyName() : "");
  }
  m_gameMode = GetWorld().Instantiate(m_gameModeBlueprint->GameModeTemplate(), {.m_parent = &GetNode()});
}

void GameManager::InitializePools() {
  std::vector<RuntimeNetworkedTemplatePoolSettings::Skater> skaters;
  // Needs the pawns to be spawned already. Each adds an entry of its own, even when two share the
  // same settings.
  for (const Ref<ProtoNetworkComponent>& pawn : AllPlayersList()) {
    const PawnSettings& settings = pawn->PawnProto()->Settings();
    skaters.push_back({settings.Name(), settings.m_NetworkedTemplatePoolSettings});
  }
  m_NetworkedTemplatePoolManager.InitializePools(GetWorld(), RuntimeNetworkedTemplatePoolSettings(skaters));
}

void GameManager::CommitNetworkObjects() {
  m_networkObjects.Commit();
  Connection().Tables().LogForMatch("Client", Connection().Reader().m_Context.m_Positions, m_networkObjects.Ids());
}

void GameManager::DestroyGameManager() {
  // OnDestroying calls this as well, so a second call, or one without a finished setup, has to do
  // nothing. The flag falls before the pawns are destroyed, which keeps OnPawnLeaves from taking
  // each of them off the score.
  if (!std::exchange(m_AreManagersInitialized, false)) return;
  Logs::LogWarning(Logs::Cat::GS, "Destroying GameManager");
  ZanterBehaviourManager& behaviours = *ZanterBehaviourManager::s_RBMInstance;
  if (behaviours.IsPaused()) behaviours.Unpause();  // or the next match would stand still
  // Fired while the pawns still exist, so that listeners can let go of them.
  EventsContainer::Gameplay::FireGameManagerDestroyed(this);
  EventsContainer::Gameplay::EntranceStart.Unsubscribe<&GameManager::OnEntranceStart>(this);
  EventsContainer::Gameplay::MatchStarted.Unsubscribe<&GameManager::OnMatchStarted>(this);
  EventsContainer::Gameplay::SuspendPawn.Unsubscribe<&GameManager::OnSuspendPawn>(this);
  // OnPawnLeaves no longer does this once the flag is down, so control is released here, ahead of
  // the pawns' end.
  ReleaseControl();
  // An npc whose parts are still loading is no longer expected, so OnNpcLoaded won't make a pawn
  // for it.
  m_expectedNpcs.clear();
  m_pawns.DestroyAll();
  m_ForceSystems.Clear();
  m_notifications.Shutdown();
  m_networkObjects.Shutdown();
  m_replayManager.TearDown();
  GameManagerStartupPhaseEnded::NotificationReceivedEvent.RemoveAllOf(this);
  EventsContainer::Gameplay::MatchEnded.Unsubscribe<&GameManager::OnMatchEnded>(this);
  EventsContainer::Network::AllPlayersReady.Unsubscribe<&GameManager::OnAllPlayersReady>(this);
}

void GameManager::OnDestroying() {
  DestroyGameManager();
  Logs::LogWarning(Logs::Cat::GS, "OnDestroying GameManager - Destroying Pools");
  // The pools outlast DestroyGameManager and go with the manager itself.
  m_NetworkedTemplatePoolManager.DestroyPools();
}

void GameManager::OnStartupPhaseEnded(const GameManagerStartupPhaseEnded&) {
  // From now on the prediction uses OnCommandTick instead of StartupCommandTick, and rollbacks and
  // catch-ups of the clock are counted.
  m_CurrentPhase = GameManagerPhase::Running;
  Logs::LogAlways(Logs::Cat::GAMEMANAGER, "Startup phase finished");
}

bool GameManager::IsInReplay() {
  // May be asked outside a match too: without Main or a manager the answer is no.
  const Ref<GameManager> match = Main::Instance ? Main::Instance->GameManager() : nullptr;
  return match && match->m_replayManager.IsInReplay();
}

bool GameManager::IsSinglePlayerGameMode() { return Config().m_gameMode == GameModeType::Tutorial; }

void GameManager::SetLocalGameOptions(const GameModeMatchInfoMessageData& options) {
  if (m_gameMode) m_gameMode->SetLocalGameOptions(options);
}

void GameManager::HandleMatchEndedMessage(Bytes bytes) {
  if (m_gameMode) return m_gameMode->HandleMatchEndedMessage(bytes, Connection().Reader());
  Logs::LogWarning(Logs::Cat::GAMEMANAGER, "The match has ended without a game mode.");
  // Nobody reads the result then, but listeners still have to learn of the end. OnMatchEnded is
  // one of them and writes the replay file.
  EventsContainer::Gameplay::FireMatchEnded();
}

/// Without room for the file, the match ends all the same.
void GameManager::OnMatchEnded() {
  const Files& files = *GetWorld().Get<Files>();
  if (const Files::Result written = files.WriteWhole("replay.rpy", TextOf(WriteReplayFile(Config()))); !written) {
    Logs::LogError(Logs::Cat::GAMEMANAGER, "The replay file can't be written: {0}", written.m_error);
  }
}

// Pawns --------------------------------------------------------------------------------------------------------------

void GameManager::SpawnPlayersAndBots() {
  // Needs the game mode, whose options say how many teams and places there are. Prepare has to
  // come before the first Spawn, which adds to m_pawns.
  const GameModeOptions& options = m_gameMode->CurrentGameModeOptions();
  m_pawns.Prepare(options.m_NumberOfTeams, options.m_PlayersPerTeam);
  for (const auto& spawnInfo : Config().m_playerSpawnInfos) Spawn(*spawnInfo);
}

void GameManager::Spawn(const SpawnInfoMessageData& spawnInfo) {
  // Teams count from 0, so with two teams 0 and 1 pass and 2 is refused. This goes first, ahead of
  // the score and the body.
  if (spawnInfo.m_team >= GetTeamCount()) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "Pawn {0} is in team {1}, which doesn't exist - spawn failed",
                          spawnInfo.m_networkId, spawnInfo.m_team);
  }
  // Its row is there even without a body, as the server sends it. Who belongs to the arena has none.
  if (!spawnInfo.m_isReplacementBot ||
      BehaviorData::TakesPlayersPlace(m_tables.m_BehaviorData.Resolve(spawnInfo.m_behaviorDataID))) {
    m_gameMode->RegisterForScore(spawnInfo.m_networkId, spawnInfo.m_team);
  }

  const PawnDescriptor* descriptor = m_tables.m_PawnDescriptors.Resolve(spawnInfo.m_pawnDescriptorID);
  if (!descriptor) {
    return Logs::LogError(Logs::Cat::GAMEPLAY,
                          "GameManager - Trying to spawn a Pawn with an invalid PawnDescriptor ID - spawn failed.");
  }
  const Ref<ProtoNetworkComponent> pawn = MakePawn(spawnInfo, *descriptor);
  if (!pawn) return;
  m_pawns.Add(pawn);
  if (spawnInfo.m_startSuspended) SpawningUtilities::SuspendPawn(*pawn->PawnProto());
}

Ref<ProtoNetworkComponent> GameManager::MakePawn(const SpawnInfoMessageData& spawnInfo,
                                                 const PawnDescriptor& descriptor) {
  if (!descriptor.m_PawnTemplate) {
    Logs::LogError(Logs::Cat::GAMEPLAY, "GameManager - There is not valid PawnPrefab in {0} - spawn failed",
                   descriptor.m_DisplayName);
    return {};
  }
  // The rotation is message data. Normalized, it is a pure rotation, as a quaternion of another
  // length need not be.
  const Pose place{spawnInfo.m_position, spawnInfo.m_rotation.Normalized()};
  const Ref<Node> body = GetWorld().Instantiate(descriptor.m_PawnTemplate, {.m_parent = &GetNode(), .m_pose = place});
  std::unique_ptr<BaseMovementSystemHandler> movement = std::make_unique<NaiveReplicaMovementSystemHandler>();
  if (Boot::Instance->LaunchCommandLineParams().m_EnableMovementInterpolation) {
    movement = std::make_unique<LerpedMovementSystemHandler>(m_clocks.m_RenderTime);
  }
  const Ref<ProtoNetworkComponent> pawn = body->Add<ProtoNetworkComponent>();
  pawn->InitializePawn(*this, spawnInfo, descriptor, std::move(movement));
  return pawn;
}

void GameManager::SpawnNpc(const std::shared_ptr<SpawnInfoMessageData>& spawnInfo) {
  // Stored before loading starts: the list keeps the info alive meanwhile, and OnNpcLoaded finds
  // it there even if the event is raised at once.
  m_expectedNpcs.push_back(spawnInfo);
  spawnInfo->m_OnPresetsAndPartsLoaded.Add(Bind<&GameManager::OnNpcLoaded>(this));
  spawnInfo->LoadPresetAndParts(GetWorld());
}

void GameManager::OnNpcLoaded(SpawnInfoMessageData& spawnInfo) {
  spawnInfo.m_OnPresetsAndPartsLoaded.RemoveAllOf(this);
  // The event hands over a plain reference, so the owning pointer is found by its address.
  const auto expected = std::ranges::find(m_expectedNpcs, &spawnInfo, &std::shared_ptr<SpawnInfoMessageData>::get);
  if (expected == m_expectedNpcs.end()) return;
  const std::shared_ptr<SpawnInfoMessageData> kept = *expected;  // it is in use until we return
  m_expectedNpcs.erase(expected);

  const PawnDescriptor* descriptor = m_tables.m_PawnDescriptors.Resolve(spawnInfo.m_pawnDescriptorID);
  if (!descriptor) descriptor = m_tables.m_PawnDescriptors.Resolve(0);  // requests of developers name none
  // Unlike Spawn, this neither adds the pawn to m_pawns nor registers it for the score, which is
  // why OnPawnLeaves asks m_pawns first before it unregisters one.
  if (descriptor) MakePawn(spawnInfo, *descriptor);
}

void GameManager::OnPawnLeaves(PawnProto& pawn) {
  if (!m_AreManagersInitialized) return;  // all of them leave
  if (m_gameMode && m_pawns.Has(pawn) && pawn.IsPlayerOrPlayerReplacement()) {
    m_gameMode->UnregisterForScore(pawn.NetworkID(), pawn.GetTeamId());
  }
  // Otherwise OnUpdate would go on ticking a pawn that has left.
  if (&pawn == LocalPawnProto()) ReleaseControl();
}

void GameManager::ReleaseControl() {
  // Emptied before the event, so that listeners find no local pawn any more. A second call finds
  // nothing to release and fires nothing.
  if (std::exchange(m_localPawn, {})) EventsContainer::Network::FireControlReleased();
}

PawnProto* GameManager::GetPawnProtoFromNetworkID(uint32_t networkId) const {
  const Ref<ProtoNetworkComponent> component = m_pawns.Find(networkId);
  return component ? component->PawnProto() : nullptr;
}

PawnProto* GameManager::LocalPawnProto() const { return m_localPawn ? m_localPawn->PawnProto() : nullptr; }

uint8_t GameManager::LocalPawnProtoTeamID() const {
  const PawnProto* own = LocalPawnProto();
  return own ? own->GetTeamId() : GameModeScoreboard::NoTeam;
}

void GameManager::GiveControlToPlayer(const GivePlayerControlMessageData& control) {
  const Ref<ProtoNetworkComponent> pawn = m_pawns.Find(control.m_networkID);
  // An unknown id leaves control where it is.
  if (!pawn) return;
  // Set before the brain and the event, so that LocalPawnProto already answers with the new pawn.
  m_localPawn = pawn;
  pawn->GiveControl(control.m_EnableLocalPrediction);
  pawn->SetBrain(std::make_unique<BrainProtoClient>(*pawn->PawnProto()));
  EventsContainer::Network::FireControlGivenToPlayer(LocalPawnProto());
}

// Requests of developers ---------------------------------------------------------------------------------------------

void GameManager::SpawnNpcFromClient(uint8_t team, uint8_t behaviorType, std::string name) {
  // Only fills in a request to the server; no pawn is made here.
  SpawnInfoMessageData npc;
  npc.m_team = team;
  npc.m_behaviorType = behaviorType;
  npc.m_name = std::move(name);
  // A drone has no body to take the place from, so a spawn point of the team gives it. Without a
  // point, or otherwise without an own pawn, nothing is sent.
  if (m_IsLocalPlayerDrone) {
    const Ref<SpawnPoint> point = m_RespawnManager->GetSpawnPointForTeam(team);
    if (!point) return;
    npc.m_position = point->GetNode().Position();
    npc.m_rotation = point->GetNode().Rotation();
  } else {
    const PawnProto* own = LocalPawnProto();
    if (!own) return;
    const Node& body = *own->Blackboard().CurrentProtoVisual();
    // One unit along the body's own up direction: an upright body at (3, 0, 5) gives (3, 1, 5).
    npc.m_position = body.Position() + body.Up();
    npc.m_rotation = body.Rotation();
  }
  (void)Connection().SendC2SZanterMessage(ZanterMessageGroupIds::C2S_SPAWN_NPC, npc, true);
}

void GameManager::SetScore(uint8_t teamAScore, uint8_t teamBScore) {
  // This is a request as well; the score here isn't touched.
  SetMatchScoreMessageData score;
  score.m_teamAScore = teamAScore;
  score.m_teamBScore = teamBScore;
  (void)Connection().SendC2SZanterMessage(ZanterMessageGroupIds::C2S_SET_MATCH_SCORE, score, true);
}

// What pawns see of the match ----------------------------------------------------------------------------------------

double GameManager::EngineTime() const { return GetWorld().GetTime().Total(); }
CollisionWorld& GameManager::Collision() { return Physics::Of(GetWorld()); }
std::optional<Bounds> GameManager::PlayableSpace() const {
  const Ref<Arena> arena = Main::Instance->Loader()->Arena();
  return arena ? arena->PlayableSpace() : std::nullopt;
}

// The command tick ---------------------------------------------------------------------------------------------------

void GameManager::OnUpdate(float deltatime) {
  // Measured without a local pawn too. Otherwise the first tick after control is given would count
  // the whole wait as one frame.
  MeasureFrame();
  if (m_localPawn) ClientCommandTick();
  if (m_isReplayEnabled) m_replayManager.OnUpdate(deltatime);
}

/// By real time, which no slow motion bends: the server's goes on as well.
void GameManager::MeasureFrame() {
  if (!m_isClockRunning) return;
  const double now = GetWorld().GetTime().RealTotal();
  const double last = std::exchange(m_LastFrameTime, now);
  // The first measurement has no earlier time and counts as 0, not as all the time since the
  // start. Afterwards, 12.52 following 12.5 gives 0.02 seconds.
  m_FrameDuration = last > 0 ? float(now - last) : 0;
}

void GameManager::ClientCommandTick() {
  ProtoNetworkComponent& own = *m_localPawn;
  // Both ticks are noted before the clocks move and a snapshot is applied. The prediction compares
  // them with the later values to see whether a snapshot has come and which ticks are new.
  const int32_t previousServerTick = LastAppliedServerTick();
  const int32_t previousPredictedTick = m_clocks.m_PredictedTime.m_tick;
  AdvanceClocks(own.IsPredictionEnabled());
  // Goes before StoreCommands and the prediction, so that both work with the newest server tick.
  // The clocks above have still moved by the one before.
  TryAndApplyState();
  if (own.IsPredictionEnabled()) StoreCommands(previousPredictedTick);

  // Network objects are shown at render time, while pawns act at predicted time, so the command
  // time is set anew for each group.
  m_clocks.m_CommandTime = m_clocks.m_RenderTime;
  m_networkObjects.Interpolate(m_clocks.m_CommandTime);

  m_clocks.m_CommandTime = m_clocks.m_PredictedTime;
  // Several frames can fall into one tick, and these pawns then act only in the first. A jump from
  // 200 to 203 also gives them a single call, not three.
  if (m_clocks.m_PredictedTime.m_tick > previousPredictedTick) TickUnpredictedPawns();
  const bool keepsUp = m_prediction.Update(
      own, m_clocks,
      {.m_duration = m_FrameDuration,
       .m_milliseconds = int64_t(m_LastFrameTime * 1000),
       .m_previousServerTick = previousServerTick,
       .m_serverTick = LastAppliedServerTick(),
       .m_previousPredictedTick = previousPredictedTick,
       .m_predictedTick = m_clocks.m_PredictedTime.m_tick,
       .m_serverInputTick = m_LastServerReceivedInputTick,
       .m_timeSinceSnapshot = m_gameStateHolder.TimeSinceLastSnapshot(GetWorld().GetTime().RealTotal()),
       .m_ping = Connection().GetAverageNetworkPingInMillis(),
       .m_isRunning = m_CurrentPhase == GameManagerPhase::Running});
  // The prediction says no only when its performance tracker gives up on the rollbacks; the client
  // then leaves the match.
  if (!keepsUp) Connection().Disconnect(ZanterResult::Code::Gameplay_DeathSpiral);
  SendPendingCommands();

  // The prediction steps the clocks through its ticks, so the time is set once more before the
  // mode uses it.
  m_clocks.m_CommandTime = m_clocks.m_RenderTime;
  if (m_gameMode) m_gameMode->OnCommandTick(m_clocks.m_CommandTime);
}

void GameManager::AdvanceClocks(bool isPredicting) {
  if (isPredicting) {
    // The sum of two averages: a ping of 0.05 and 0.03 between messages make a delay of 0.08.
    const float delay = Connection().GetAverageNetworkPing() + Connection().GetAverageTimeBetweenGameStateMessages();
    const MatchClocks::Server server{LastAppliedServerTick(), m_LastServerReceivedInputTick, delay};
    // True stands for a catch-up. Three such frames in a row while the match runs, followed by one
    // without, raise the event once, with 3.
    if (!m_clocks.AdvancePredicted(m_FrameDuration, server)) {
      const int catchUps = std::exchange(m_ConsecutiveTimeCatchUps, 0);
      if (catchUps > 0) OnConsecutiveTimeCatchUp.Raise(catchUps);
    } else if (m_CurrentPhase == GameManagerPhase::Running) {
      ++m_ConsecutiveTimeCatchUps;
    }
  } else {
    m_clocks.AdvanceUnpredicted(m_FrameDuration);
  }
  m_clocks.AdvanceRender(m_FrameDuration, LastAppliedServerTick());
}

/// The command that the player is giving counts for all ticks since the last frame.
void GameManager::StoreCommands(int32_t previousPredictedTick) {
  const int32_t newest = m_clocks.m_PredictedTime.m_tick;
  // From 200 to 203, the ticks 200 to 203 are stored, and 203 again in the next frame with the
  // command given by then. A long jump keeps only the last MostStoredCommands ticks before the
  // newest. If the clock was set back, as from 210 to 205, the minimum makes it 205 alone.
  const int32_t first = std::min(newest, std::max(previousPredictedTick, newest - MostStoredCommands));
  for (int32_t tick = first; tick <= newest; ++tick) {
    m_localPawn->Prediction()->StoreCommand(tick, LastAppliedServerTick());
  }
  if (first == newest) return;
  Logs::LogVerbose(Logs::Cat::PREDICTION, "PredictTick: {0} Stored command between {1} and {2}", newest, first,
                   newest - 1);
}

void GameManager::TickUnpredictedPawns() {
  if (!Main::Instance->ClientFlow().IsInMatch()) return;
  for (const Ref<ProtoNetworkComponent>& pawn : m_pawns.Playing()) {
    // Predicted pawns are left to m_prediction, which would otherwise tick them a second time.
    // Places in the list may be empty.
    if (pawn && !pawn->IsPredictionEnabled()) pawn->OnCommandTick(m_clocks.m_CommandTime);
  }
}

void GameManager::SendPendingCommands() {
  // The message goes out without a prediction too, since it also carries the ping and the pong.
  if (const PawnPrediction* prediction = m_localPawn->Prediction()) prediction->FillPendingCommands(m_commands);
  Connection().FillPingPongInfo(m_commands.m_PingFromClient, m_commands.m_PongForServer);
  (void)Connection().SendC2SZanterMessage(ZanterMessageGroupIds::C2S_CONTROLLER_INPUTS, m_commands, false);
}

// Snapshots ----------------------------------------------------------------------------------------------------------

void GameManager::ReceiveServerGameState(Bytes snapshot) {
  ZanterPacketReader& packet = Connection().Reader();
  packet.Unpack(snapshot);
  // Reads no more than the tick. The rest waits for the command tick, so that the match changes at
  // one fixed point of the frame.
  const int32_t tick = GameStateMessageData::ReadServerTick(packet);
  // Checked before SetGameState, so that neither a packet too short for its tick nor an impossible
  // tick reaches the holder.
  if (packet.HasOverrun() || tick > LastPossibleTick) {
    return Logs::LogError(Logs::Cat::NETWORK, "Dropped a snapshot without a possible tick.");
  }
  m_gameStateHolder.SetGameState(tick, snapshot, GetWorld().GetTime().RealTotal());
}

void GameManager::TryAndApplyState() {
  // With nothing to apply, the server tick stays as it is, by which the prediction sees that no
  // snapshot has come.
  if (!m_gameStateHolder.BeginApplying()) return;
  ZanterPacketReader& packet = Connection().Reader();
  // The reader is shared and may have read something else since, so the packet is unpacked again.
  // Reading the tick once more also moves the reader on to what follows it.
  packet.Unpack(m_gameStateHolder.StateData());
  const int32_t tick = GameStateMessageData::ReadServerTick(packet);
  m_gameState.ReadAndApplyState(packet, tick, *this);
}

void GameManager::PushPingPongInfo(const PingMessageData& pongForClient, const PingMessageData& pingFromServer) {
  Connection().PushPingPongInfo(pongForClient, pingFromServer);
}

void GameManager::ReceiveProtoStateMessageData(const ProtoStateLocalMessageData& own) {
  // AdvanceClocks hands this to the clocks in the next frame, as the clocks of this one have moved
  // already.
  m_LastServerReceivedInputTick = own.m_LastServerReceivedInputTick;
  // Needs the local pawn. The command tick, from which snapshots are applied, runs only while
  // there is one.
  m_prediction.ReceiveState(*m_localPawn, own, LastAppliedServerTick());
}

void GameManager::ReceiveProtoStateMessageData(const ProtoStateRemoteMessageData& other) {
  const Ref<ProtoNetworkComponent> pawn = m_pawns.Find(other.m_CommonStateData.m_ProtoNetworkId);
  // A snapshot may name a pawn that has no body here, for instance because its descriptor was
  // invalid; its state is skipped.
  if (pawn) pawn->LoadProtoState(other, LastAppliedServerTick());
}

void GameManager::ApplyState(const RespawnMessageData& respawns) {
  // The setup only logs a lack of the respawn manager, so it may be absent here.
  if (m_RespawnManager) m_RespawnManager->ApplyState(respawns);
  m_gameMode->ApplyState();
}

void GameManager::ReadAndApplyNetworkObjectMessageData(ZanterPacketReader& packet) {
  // Reads on from where the packet stands, so it has to be called in the order in which the
  // snapshot was written. The same goes for the notifications below.
  m_networkObjects.ReadMessageData(packet, LastAppliedServerTick());
}

void GameManager::ReadAndApplyNetworkNotifications(ZanterPacketReader& packet) {
  m_notifications.ReceiveNotifications(packet);
}

}  // namespace Zanter
