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

/// The root of one match. Its node also carries the parts that a match needs, such as its announcer and its pawns, and
/// goes as a whole.
/// Each of its frames is one pass of the CommandTickLoop.
class GameManager : public ZanterBehaviour,
                    public ISimulationWorld,
                    public IProjectileHost,
                    private CommandTickLoop::IMatch {
public:
  /// Startup until the server's match is set up.
  enum class GameManagerPhase : int32_t { Startup, Running };
  using PawnList = MatchPawns::List;

  void InitializeGameManager();
  void DestroyGameManager();
  /// Builds the match that the server has described, and reports to the server for it. Leaves the server when the arena
  /// doesn't offer the mode.
  void JoinMatch();
  void SpawnPlayersAndBots();
  void InitializePools();
  void CommitNetworkObjects();
  void RegisterNetworkObject(INetworkedState& state) override { m_networkObjects.Add(state); }

  void SetLocalGameOptions(const GameModeMatchInfoMessageData& options);
  /// Nothing happens when there is no such pawn.
  void GiveControlToPlayer(const GivePlayerControlMessageData& control);
  void ReceiveServerGameState(Bytes snapshot);
  /// Nothing happens when there is no such drone.
  void ReceiveDroneStateMessageData(const DroneStateMessageData& message);
  void ReceiveCameraOverrideMessageData(const CameraOverrideMessageData& message);
  void HandleMatchEndedMessage(Bytes message);

  // Pawns ------------------------------------------------------------------------------------------------------------

  /// Those that take part at the moment, and all that have been spawned. In the server's order.
  const PawnList& PlayerList() const { return m_pawns.Playing(); }
  const PawnList& AllPlayersList() const { return m_pawns.All(); }
  /// Those of a team that take part. The team is below GetTeamCount.
  const PawnList& GetPawnsInTeam(uint8_t team) const { return m_pawns.PlayingIn(team); }
  uint8_t GetTeamCount() const { return m_pawns.TeamCount(); }
  // None when there is no such pawn.
  PawnProto* GetPawnProtoFromNetworkID(uint32_t networkId) const override;
  PawnProto* LocalPawnProto() const;
  // The same, among those that take part.
  PawnProto* GetPlayerPawnProto(uint8_t playerID) const { return m_pawns.FindPlaying(playerID); }
  PawnProto* GetPawnProtoFromVisual(const Node& visual) const override { return m_pawns.FindPlaying(visual); }

  /// GameModeScoreboard::NoTeam when the player has no pawn.
  uint8_t LocalPawnProtoTeamID() const;
  /// From 1 on.
  uint8_t GetNextPlayerID() { return ++m_nextPlayerID; }

  /// Notes who all pawns are. The notes outlive them.
  void CachePlayerData() { m_CachedPlayers = m_pawns.WhoIsWho(); }
  const CachedPlayers& GetCachedPlayers() const { return m_CachedPlayers; }

  /// A character beside the players, which is in none of their lists. It comes once its looks are loaded.
  void SpawnNpc(const std::shared_ptr<SpawnInfoMessageData>& spawnInfo);
  // What developers ask the server for. It may refuse.
  void SpawnNpcFromClient(uint8_t team, uint8_t behaviorType, std::string name);
  void SetScore(uint8_t teamAScore, uint8_t teamBScore);

  // State ------------------------------------------------------------------------------------------------------------

  /// None when the arena doesn't offer the mode of this match.
  Ref<GameModeBase> GameMode() const { return m_gameMode; }
  Ref<GameModeBlueprintBase> GameModeBlueprint() const { return m_gameModeBlueprint; }
  /// Whether the player is alone, as in the tutorial.
  static bool IsSinglePlayerGameMode();
  /// From the end of the set-up until the tear-down begins.
  bool AreManagersInitialized() const override { return m_AreManagersInitialized; }
  const PawnUtils& Tables() const override { return m_tables; }
  GameManagerPhase CurrentPhase() const { return m_CurrentPhase; }
  Zanter::MatchState MatchState() const { return m_MatchState; }
  void SetMatchState(Zanter::MatchState state) { m_MatchState = state; }
  const GameStartConfig& StartConfig() const { return m_gameStartConfig; }
  void ApplyGameStartConfig(const GameStartConfig& config) { config.CopyTo(m_gameStartConfig); }
  const MatchClocks& Clocks() const { return m_tickLoop->Clocks(); }
  /// That of whoever is being simulated or shown.
  const GameTime& CommandTime() const override { return Clocks().m_CommandTime; }
  /// At which everybody else is shown.
  const GameTime& InterpolationTime() const { return Clocks().m_RenderTime; }
  /// In seconds of real time.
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
  /// Whether the running match shows one.
  static bool IsInReplay();
  MatchForces& Forces() { return m_ForceSystems; }
  Zanter::GameFXPooler& GameFXPooler() { return m_gameFXPooler; }
  /// None unless the game mode has one.
  Ref<BallBHV> Ball() const { return m_ballBHV; }
  void SetBall(const Ref<BallBHV>& ball) { m_ballBHV = ball; }
  /// An empty node that bots can be led with.
  Ref<Node> BotCurveTarget() const { return m_botCurveTarget; }
  int32_t LastAppliedServerTick() const { return m_tickLoop->LastAppliedServerTick(); }

  bool m_GhostActivated = false;
  bool m_isReplayEnabled = true;
  bool m_IsLocalPlayerDrone = false;  // the player watches
  bool m_isPlayerInMatch = false;     // set by the client flow; pawns that aren't predicted stand still before

private:
  bool IsPauseable() const override { return true; }
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void OnUpdate(float deltatime) override;
  void OnFixedUpdate(float deltatime) override { m_ForceSystems.OnFixedUpdate(deltatime); }
  /// The server has stood still as well, so that time doesn't count.
  void OnUnpause() override { m_tickLoop->ForgetLastFrame(); }

  // What the tick loop drives
  bool IsRunning() const override { return m_CurrentPhase == GameManagerPhase::Running; }
  void InterpolateNetworkObjects(const GameTime& renderTime) override { m_networkObjects.Interpolate(renderTime); }
  void TickUnpredictedPawns(const GameTime& predictedTime) override;

  // What snapshots bring
  void ReceiveProtoStateMessageData(const ProtoStateRemoteMessageData& other) override;
  void ReadToken(ZanterPacketReader& packet) override { m_gameMode->ReadToken(packet); }
  void ApplyState(const RespawnMessageData& respawns) override;
  void ReadAndApplyNetworkObjectMessageData(ZanterPacketReader& packet) override;
  void ReadAndApplyNetworkNotifications(ZanterPacketReader& packet) override;

  // What pawns see of the match
  double EngineTime() const override;
  PawnProto* FindPawn(uint32_t networkId) override { return GetPawnProtoFromNetworkID(networkId); }
  std::vector<PawnProto*> Pawns() const override;
  void OnPawnLeaves(PawnProto& pawn) override;
  CollisionWorld& Collision() override;
  const NavigationMesh* Navigation() const override { return m_navigation.get(); }
  std::optional<Bounds> PlayableSpace() const override;
  FriendlyFire FriendlyFireRules() const override;
  IAbilityVisuals* Visuals() override { return &m_NetworkedTemplatePoolManager; }

  ZanterNetworkManager& Connection() const;
  /// Of the match that the server has described.
  const ArenaStartConfig& Config() const;
  void HandleMessages();
  void SpawnGameMode();
  void Spawn(const SpawnInfoMessageData& spawnInfo);
  /// None, and an error, when the character has no body.
  Ref<ProtoNetworkComponent> MakePawn(const SpawnInfoMessageData& spawnInfo, const PawnDescriptor& descriptor);
  Ref<Node> MakeBody(const SpawnInfoMessageData& spawnInfo, const PawnDescriptor& descriptor);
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
  Ref<Zanter::ProjectileManager> m_ProjectileManager;  // on the same node
  std::shared_ptr<const NavigationMesh> m_navigation;
  Zanter::ReplayManager m_replayManager;
  MatchForces m_ForceSystems;
  Zanter::GameFXPooler m_gameFXPooler;
  Ref<BallBHV> m_ballBHV;
  Ref<Node> m_botCurveTarget;
  Ref<GameModeBlueprintBase> m_gameModeBlueprint;
  Ref<GameModeBase> m_gameMode;
  Ref<Zanter::RespawnManager> m_RespawnManager;      // on the same node
  Ref<Zanter::AnnouncerManager> m_announcerManager;  // likewise
  bool m_AreManagersInitialized = false;
  GameManagerPhase m_CurrentPhase = GameManagerPhase::Startup;
  Zanter::MatchState m_MatchState = MatchState::Loading;
  GameStartConfig m_gameStartConfig;

  PawnUtils m_tables;
  MatchPawns m_pawns;
  std::vector<std::shared_ptr<SpawnInfoMessageData>> m_expectedNpcs;  // whose looks are being loaded
  Ref<ProtoNetworkComponent> m_localPawn;                             // none before the server gives control
  Ref<PawnNetworkComponent> m_steeredPawn;                            // that one, or a drone: it has the brain
  CachedPlayers m_CachedPlayers;
  uint8_t m_nextPlayerID = 0;

  std::optional<CommandTickLoop> m_tickLoop;  // from waking on
};

}  // namespace Zanter
