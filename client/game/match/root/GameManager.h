#pragma once
#include "base/core/ZanterBehaviour.h"
#include "client/game/abilities/projectiles/IProjectileHost.h"
#include "client/game/abilities/projectiles/NetworkedTemplatePoolManager.h"
#include "client/game/abilities/projectiles/ProjectilePoolManager.h"
#include "client/game/match/modes/GameModeBase.h"
#include "client/game/match/prediction/CommandTickLoop.h"
#include "client/game/match/replay/ReplayManager.h"
#include "client/game/match/root/MatchForces.h"
#include "client/game/match/root/MatchPawns.h"
#include "client/game/vfx/effects/GameFXPooler.h"
#include "engine/event/Event.h"
#include "shared/abilities/system/AbilityPools.h"
#include "shared/match/data/GameStartConfig.h"
#include "shared/match/data/MatchState.h"
#include "shared/netcode/replication/NetworkNotificationManager.h"
#include "shared/netcode/replication/NetworkObjectManager.h"
#include "shared/pawn/core/ISimulationWorld.h"
#include "shared/pawn/data/PawnUtils.h"

#include <memory>

namespace Zanter {

class AnnouncerManager;
class BallBHV;
class PawnNetworkComponent;
class PawnProto;
class ProjectileManager;
class ProtoNetworkComponent;
class RespawnManager;
class ZanterNetworkManager;
struct ArenaStartConfig;
struct CameraOverrideMessageData;
struct DroneStateMessageData;
struct GameManagerStartupPhaseEnded;
struct GameModeMatchInfoMessageData;
struct GivePlayerControlMessageData;
struct PawnSuspensionMessageData;
struct SpawnInfoMessageData;

/// The root of one match. Its node also holds the other parts of the match, such as the announcer and the pawns, and
/// all are destroyed together. Each frame of the match is one pass of the CommandTickLoop.
class GameManager : public ZanterBehaviour,
                    public ISimulationWorld,
                    public IProjectileHost,
                    private CommandTickLoop::IMatch {
public:
  /// The phase is Startup until the server reports that its match is set up.
  enum class GameManagerPhase : int32_t { Startup, Running };
  using PawnList = MatchPawns::List;

  void InitializeGameManager();
  void DestroyGameManager();
  /// Builds the match that the server has described, and reports to the server that the client is ready. Disconnects if
  /// the arena doesn't offer the game mode.
  void JoinMatch();
  void SpawnPlayersAndBots();
  void InitializePools();
  /// Afterwards, no more networked states can be registered.
  void CommitNetworkObjects();
  void RegisterNetworkObject(INetworkedState& state) override { m_networkObjects.Add(state); }

  void SetLocalGameOptions(const GameModeMatchInfoMessageData& options);
  /// Lets the player control their pawn or drone. Does nothing if no pawn or drone has this id.
  void GiveControlToPlayer(const GivePlayerControlMessageData& control);
  void ReceiveServerGameState(Bytes snapshot);
  /// Does nothing if there is no such drone.
  void ReceiveDroneStateMessageData(const DroneStateMessageData& message);
  void ReceiveCameraOverrideMessageData(const CameraOverrideMessageData& message);
  void HandleMatchEndedMessage(Bytes message);

  // Pawns

  /// PlayerList returns the pawns that aren't suspended, AllPlayersList all that were spawned. Both begin in the
  /// server's order, but a pawn that was suspended moves to the end of PlayerList when it returns.
  const PawnList& PlayerList() const { return m_pawns.Active(); }
  const PawnList& AllPlayersList() const { return m_pawns.All(); }
  /// Returns the pawns of a team that aren't suspended. `team` must be less than GetTeamCount.
  const PawnList& GetPawnsInTeam(uint8_t team) const { return m_pawns.ActiveIn(team); }
  uint8_t GetTeamCount() const { return m_pawns.TeamCount(); }
  // These return null if there is no such pawn.
  PawnProto* GetPawnProtoFromNetworkID(uint32_t networkId) const override;
  PawnProto* LocalPawnProto() const;
  /// The skater or drone that the player controls. Null until the server gives control of one.
  Ref<PawnNetworkComponent> ControlledPawn() const { return m_controlledPawn; }
  // These search only the pawns that aren't suspended, and return null if there is no such pawn.
  PawnProto* GetPlayerPawnProto(uint8_t playerID) const { return m_pawns.FindActive(playerID); }
  PawnProto* GetPawnProtoFromVisual(const Node& visual) const override { return m_pawns.FindActive(visual); }

  /// Returns GameModeScoreboard::NoTeam if the player has no pawn.
  uint8_t LocalPawnProtoTeamID() const;
  /// Returns the team with which the player wins or loses. It is GameModeScoreboard::NoTeam for spectators, and for
  /// players whose arena was loaded after the fight: they see the results without an outcome of their own.
  uint8_t CompetingTeam() const;
  /// The ids start at 1.
  uint8_t GetNextPlayerID() { return ++m_nextPlayerID; }

  /// Stores the name, weapon class and skin of all pawns, so that they are still known after the match.
  void CachePlayerData() { m_CachedPlayers = m_pawns.PlayersByNetworkId(); }
  const CachedPlayers& GetCachedPlayers() const { return m_CachedPlayers; }

  /// Spawns a character that isn't a player and therefore is in none of the players' lists. It appears once its model
  /// is loaded.
  void SpawnNpc(const std::shared_ptr<SpawnInfoMessageData>& spawnInfo);
  // Requests of developers to the server, which may refuse them.
  void SpawnNpcFromClient(uint8_t team, uint8_t behaviorType, std::string name);
  void SetScore(uint8_t teamAScore, uint8_t teamBScore);

  // State

  /// Null if the arena doesn't offer the game mode of this match.
  Ref<GameModeBase> GameMode() const { return m_gameMode; }
  Ref<GameModeBlueprintBase> GameModeBlueprint() const { return m_gameModeBlueprint; }
  /// Whether the game mode has a single player, as the tutorial has.
  static bool IsSinglePlayerGameMode();
  /// True from the end of InitializeGameManager until DestroyGameManager begins.
  bool AreManagersInitialized() const override { return m_AreManagersInitialized; }
  const PawnUtils& Tables() const override { return m_tables; }
  GameManagerPhase CurrentPhase() const { return m_CurrentPhase; }
  Zanter::MatchState MatchState() const { return m_MatchState; }
  void SetMatchState(Zanter::MatchState state) { m_MatchState = state; }
  const GameStartConfig& StartConfig() const { return m_gameStartConfig; }
  void ApplyGameStartConfig(const GameStartConfig& config) { config.CopyTo(m_gameStartConfig); }
  const MatchClocks& Clocks() const { return m_tickLoop->Clocks(); }
  /// The time of the tick that is being simulated. Between simulations it is the time at which remote objects are
  /// shown.
  const GameTime& CommandTime() const override { return Clocks().m_CommandTime; }
  /// The time at which remote objects are shown. It is behind the server's time, so that there are snapshots to
  /// interpolate.
  const GameTime& InterpolationTime() const { return Clocks().m_RenderTime; }
  /// Duration of the last frame in seconds of real time.
  float FrameDuration() const { return m_tickLoop->FrameDuration(); }
  const ClientPrediction& Prediction() const { return m_tickLoop->Prediction(); }
  Ref<Zanter::AnnouncerManager> AnnouncerManager() const { return m_announcerManager; }
  Ref<Zanter::RespawnManager> RespawnManager() const { return m_RespawnManager; }
  Zanter::NetworkedTemplatePoolManager& NetworkedTemplatePoolManager() override {
    return m_NetworkedTemplatePoolManager;
  }
  AbilityPoolManager& Abilities() override { return m_AbilityPoolManager; }
  AbilityParametersPoolManager& AbilityParameters() override { return m_AbilityParametersPoolManager; }
  Zanter::ProjectilePoolManager& ProjectilePoolManager() { return m_ProjectilePoolManager; }
  Ref<Zanter::ProjectileManager> ProjectileManager() const { return m_ProjectileManager; }
  Zanter::ReplayManager& ReplayManager() { return m_replayManager; }
  /// Whether the running match shows a replay.
  static bool IsInReplay();
  MatchForces& Forces() { return m_ForceSystems; }
  Zanter::GameFXPooler& GameFXPooler() { return m_gameFXPooler; }
  /// Null unless the game mode has a ball.
  Ref<BallBHV> Ball() const { return m_ballBHV; }
  void SetBall(const Ref<BallBHV>& ball) { m_ballBHV = ball; }
  /// An empty node whose position can be animated to guide bots.
  Ref<Node> BotCurveTarget() const { return m_botCurveTarget; }
  int32_t LastAppliedServerTick() const { return m_tickLoop->LastAppliedServerTick(); }

  bool m_GhostActivated = false;  // set by a developers' command; has no effect
  bool m_isReplayEnabled = true;
  bool m_IsLocalPlayerDrone = false;  // the player is a spectator
  bool m_isPlayerInMatch = false;     // set by the client flow; until then, pawns without prediction don't move

private:
  bool IsPauseable() const override { return true; }
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void OnUpdate(float deltatime) override;
  void OnFixedUpdate(float deltatime) override { m_ForceSystems.OnFixedUpdate(deltatime); }
  /// Ignores the duration of the pause, because the server was paused as well.
  void OnUnpause() override { m_tickLoop->ForgetLastFrame(); }

  // Called by the tick loop
  bool IsRunning() const override { return m_CurrentPhase == GameManagerPhase::Running; }
  void InterpolateNetworkObjects(const GameTime& renderTime) override { m_networkObjects.Interpolate(renderTime); }
  void TickUnpredictedPawns(const GameTime& predictedTime) override;

  // Called while a snapshot is applied
  void ReceiveProtoStateMessageData(const ProtoStateRemoteMessageData& other) override;
  void ReadToken(ZanterPacketReader& packet) override { m_gameMode->ReadToken(packet); }
  void ApplyState(const RespawnMessageData& respawns) override;
  void ReadAndApplyNetworkObjectMessageData(ZanterPacketReader& packet) override;
  void ReadAndApplyNetworkNotifications(ZanterPacketReader& packet) override;

  // ISimulationWorld: the match as pawns see it
  double EngineTime() const override;
  PawnProto* FindPawn(uint32_t networkId) override { return GetPawnProtoFromNetworkID(networkId); }
  std::vector<PawnProto*> Pawns() const override;
  std::span<const SkaterHistory::Skater> SolidSkaters(int32_t snapshotTick) const override {
    return m_skaterHistory.At(snapshotTick, CommandTime().m_tick);
  }
  void OnPawnLeaves(PawnProto& pawn) override;
  CollisionWorld& Collision() override;
  const NavigationMesh* Navigation() const override { return m_navigation.get(); }
  std::optional<Bounds> PlayableSpace() const override;
  FriendlyFire FriendlyFireRules() const override;
  IAbilityVisuals* Visuals() override { return &m_NetworkedTemplatePoolManager; }

  ZanterNetworkManager& Connection() const;
  /// The match that the server has described.
  const ArenaStartConfig& Config() const;
  void HandleMessages();
  void SpawnGameMode();
  void Spawn(const SpawnInfoMessageData& spawnInfo);
  void SpawnDrone(const SpawnInfoMessageData& spawnInfo);
  Ref<ProtoNetworkComponent> MakePawn(const SpawnInfoMessageData& spawnInfo, const Ref<Node>& bodyTemplate);
  Ref<Node> MakeBody(const SpawnInfoMessageData& spawnInfo, const Ref<Node>& bodyTemplate);
  void OnNpcLoaded(SpawnInfoMessageData& spawnInfo);
  void ReleaseControl();

  void OnAllPlayersReady() { m_tickLoop->StartClock(); }
  void OnEntranceStart() { SetMatchState(MatchState::Entrance); }
  void OnMatchStarted() { SetMatchState(MatchState::Playing); }
  void OnMatchEnded();
  void OnSuspendPawn(PawnProto* pawn, bool isSuspended) { m_pawns.SetSuspended(*pawn, isSuspended); }
  void OnStartupPhaseEnded(const GameManagerStartupPhaseEnded&);
  void OnSpawnNpc(const SpawnInfoMessageData& message);
  void OnPawnSuspension(const PawnSuspensionMessageData& message);

  NetworkObjectManager m_networkObjects;
  NetworkNotificationManager m_notifications;
  Zanter::NetworkedTemplatePoolManager m_NetworkedTemplatePoolManager;
  AbilityPoolManager m_AbilityPoolManager;
  AbilityParametersPoolManager m_AbilityParametersPoolManager;
  Zanter::ProjectilePoolManager m_ProjectilePoolManager;
  Ref<Zanter::ProjectileManager> m_ProjectileManager;  // component of the same node
  std::shared_ptr<const NavigationMesh> m_navigation;
  Zanter::ReplayManager m_replayManager;
  MatchForces m_ForceSystems;
  Zanter::GameFXPooler m_gameFXPooler;
  Ref<BallBHV> m_ballBHV;
  Ref<Node> m_botCurveTarget;
  Ref<GameModeBlueprintBase> m_gameModeBlueprint;
  Ref<GameModeBase> m_gameMode;
  Ref<Zanter::RespawnManager> m_RespawnManager;      // component of the same node
  Ref<Zanter::AnnouncerManager> m_announcerManager;  // component of the same node
  bool m_AreManagersInitialized = false;
  GameManagerPhase m_CurrentPhase = GameManagerPhase::Startup;
  Zanter::MatchState m_MatchState = MatchState::Loading;
  GameStartConfig m_gameStartConfig;

  PawnUtils m_tables;
  MatchPawns m_pawns;
  SkaterHistory m_skaterHistory;
  std::vector<std::shared_ptr<SpawnInfoMessageData>> m_expectedNpcs;  // their models are being loaded
  Ref<ProtoNetworkComponent> m_localPawn;                             // null until the server gives control of a pawn
  // The pawn or drone that the player controls; it has the brain
  Ref<PawnNetworkComponent> m_controlledPawn;
  CachedPlayers m_CachedPlayers;
  uint8_t m_nextPlayerID = 0;

  std::optional<CommandTickLoop> m_tickLoop;  // created in OnAwake
};

}  // namespace Zanter
