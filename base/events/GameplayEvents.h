#pragma once
#include "base/events/EventsContainer.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Zanter {

class Arena;
class BallBHV;
class ControlZone;
class GameManager;
class PawnProto;
class PlayerBHV;
class TutorialWorkshop;
struct GameModeDominationNewCaptureInfo;
enum class MatchState : uint8_t;
enum class ButtonType : int32_t;
enum class CallForPassStatus : int32_t;
enum class ReplayType : int32_t;
enum class CinematicEventType : int32_t;
enum class ZoneStates : int32_t;
enum class ScoreTypes : int32_t;

/// Events of the match for its HUD, cameras, sounds and announcer: phases of the match, scores, control zones, pawns,
/// the ball and replays. Team ids are 8 bits wide. The network id 0xFFFFFFFF means no pawn.
struct EventsContainer::Gameplay {
  struct KillEventScoring {
    int32_t Score;                 // value of the kill in points
    int32_t PersonalScoreOnKill;   // points that the killer earns
    int32_t PersonalScoreOnDeath;  // points that the victim earns or loses
  };

  static inline HubEvent<GameManager*> GameManagerReady;
  static void FireGameManagerReady(GameManager* gameManager) { GameManagerReady.Fire(gameManager); }
  static inline HubEvent<GameManager*> GameManagerDestroyed;
  static void FireGameManagerDestroyed(GameManager* gameManager) { GameManagerDestroyed.Fire(gameManager); }
  static inline HubEvent<Arena*> ArenaInitialized;
  static void FireArenaInitialized(Arena* arenaScript) { ArenaInitialized.Fire(arenaScript); }
  static inline HubEvent<> EntranceStart;
  static void FireEntranceStart() { EntranceStart.Fire(); }
  static inline HubEvent<> EntranceEnd;
  static void FireEntranceEnd() { EntranceEnd.Fire(); }
  static inline HubEvent<> WarmupStarted;
  static void FireWarmupStarted() { WarmupStarted.Fire(); }
  static inline HubEvent<float> WarmupCountdownUpdated;
  static void FireWarmupCountdownUpdated(float timeLeft) { WarmupCountdownUpdated.Fire(timeLeft); }
  static inline HubEvent<> MatchStarted;
  static void FireMatchStarted() { MatchStarted.Fire(); }
  static inline HubEvent<float, float> GameTimerChanged;
  static void FireGameTimerChanged(float timer, float previousTimer) { GameTimerChanged.Fire(timer, previousTimer); }
  static inline HubEvent<int32_t, int32_t> AdditionalTimeStarted;
  static void FireAdditionalTimeStarted(int32_t teamAScore, int32_t teamBScore) {
    AdditionalTimeStarted.Fire(teamAScore, teamBScore);
  }
  static inline HubEvent<int32_t> CountdownNewBallChanged;
  static void FireCountdownNewBallChanged(int32_t counter) { CountdownNewBallChanged.Fire(counter); }
  static inline HubEvent<const std::vector<uint8_t>&> TeamListWinsGame;
  static void FireTeamListWinsGame(const std::vector<uint8_t>& listWinningTeams) {
    TeamListWinsGame.Fire(listWinningTeams);
  }
  static inline HubEvent<> MatchEnded;
  static void FireMatchEnded() { MatchEnded.Fire(); }
  static inline HubEvent<MatchState> MatchStateChanged;
  static void FireMatchStateChanged(MatchState state) { MatchStateChanged.Fire(state); }
  static inline HubEvent<> EndOfMatchStarted;
  static void FireEndOfMatchStarted() { EndOfMatchStarted.Fire(); }
  static inline HubEvent<> GameModeOptionsChanged;
  static void FireGameModeOptionsChanged() { GameModeOptionsChanged.Fire(); }
  static inline HubEvent<> EventScoringOptionsChanged;
  static void FireScoringOptionsChanged() { EventScoringOptionsChanged.Fire(); }
  static inline HubEvent<uint32_t> PlayerDroppedIn;
  static void FirePlayerDroppedIn(uint32_t connectionId) { PlayerDroppedIn.Fire(connectionId); }
  static inline HubEvent<> LocalPlayerChanged;
  static void FireLocalPlayerChanged() { LocalPlayerChanged.Fire(); }
  static inline HubEvent<> TimeAttackReset;
  static void FireTimeAttackReset() { TimeAttackReset.Fire(); }
  static inline HubEvent<float> TimeAttackPlayerNewLap;
  static void FireTimeAttackPlayerNewLap(float lapTime) { TimeAttackPlayerNewLap.Fire(lapTime); }
  static inline HubEvent<float> TimeAttackPlayerNewBestLapTime;
  static void FireTimeAttackPlayerNewBestLapTime(float lapTime) { TimeAttackPlayerNewBestLapTime.Fire(lapTime); }
  static inline HubEvent<TutorialWorkshop*> LaunchTutorialWorkshopStart;
  static void FireLaunchTutorialWorkshopStart(TutorialWorkshop* workshopData) {
    LaunchTutorialWorkshopStart.Fire(workshopData);
  }
  static inline HubEvent<TutorialWorkshop*> LaunchTutorialWorkshopEnd;
  static void FireLaunchTutorialWorkshopEnd(TutorialWorkshop* workshopData) {
    LaunchTutorialWorkshopEnd.Fire(workshopData);
  }
  static inline HubEvent<bool> ModalPopupDisplayed;
  static void FireModalPopupDisplayed(bool isDisplayed) { ModalPopupDisplayed.Fire(isDisplayed); }
  static inline HubEvent<PawnProto*, bool> SuspendPawn;
  static void FireSuspendPawn(PawnProto* pawnProto, bool isSuspended) { SuspendPawn.Fire(pawnProto, isSuspended); }
  static inline HubEvent<uint32_t, float, float, float> HealthChanged;
  static void FireHealthChanged(uint32_t networkId, float oldHealthValue, float newHealthValue, float maxHealthValue) {
    HealthChanged.Fire(networkId, oldHealthValue, newHealthValue, maxHealthValue);
  }
  static inline HubEvent<uint32_t, float, float, float> StaminaChanged;
  static void FireStaminaChanged(uint32_t networkId, float oldStaminaValue, float newStaminaValue,
                                 float maxStaminaValue) {
    StaminaChanged.Fire(networkId, oldStaminaValue, newStaminaValue, maxStaminaValue);
  }
  static inline HubEvent<uint32_t, float, float, float> ManaChanged;
  static void FireManaChanged(uint32_t networkId, float oldManaValue, float newManaValue, float maxManaValue) {
    ManaChanged.Fire(networkId, oldManaValue, newManaValue, maxManaValue);
  }
  static inline HubEvent<uint32_t, const std::string&> StatusTextChanged;
  static void FireStatusTextChanged(uint32_t networkId, const std::string& textValue) {
    StatusTextChanged.Fire(networkId, textValue);
  }
  static inline HubEvent<uint32_t, bool> TargetLocked;
  static void FireTargetLocked(uint32_t networkId, bool sameTeam) { TargetLocked.Fire(networkId, sameTeam); }
  static inline HubEvent<bool> LockTargetAvailable;
  static void FireLockTargetAvailable(bool isActive) { LockTargetAvailable.Fire(isActive); }
  static inline HubEvent<uint32_t, bool> HitPlayer;
  static void FireHitPlayer(uint32_t networkId, bool killingBlow) { HitPlayer.Fire(networkId, killingBlow); }
  static inline HubEvent<const std::vector<PawnProto*>&> UpdateEnemyDetectedPawnsVisibility;
  static void FireUpdateEnemyDetectedPawnsVisibility(const std::vector<PawnProto*>& pawns) {
    UpdateEnemyDetectedPawnsVisibility.Fire(pawns);
  }
  static inline HubEvent<bool, bool, float> LocalPlayerWaitingToRespawn;
  static void FireLocalPlayerWaitingToRespawn(bool isWaitingStarted, bool isWaitingToRespawn, float respawnTimeLeft) {
    LocalPlayerWaitingToRespawn.Fire(isWaitingStarted, isWaitingToRespawn, respawnTimeLeft);
  }
  static inline HubEvent<uint32_t, bool> BotStatusChanged;
  static void FireBotStatusChanged(uint32_t networkId, bool isBot) { BotStatusChanged.Fire(networkId, isBot); }
  static inline HubEvent<ButtonType> StartEmote;
  static void FireStartEmote(ButtonType button) { StartEmote.Fire(button); }
  static inline HubEvent<PlayerBHV*, BallBHV*, bool> PlayerGrab;
  static void FirePlayerGrab(PlayerBHV* player, BallBHV* ball, bool active) { PlayerGrab.Fire(player, ball, active); }
  static inline HubEvent<PlayerBHV*, bool> PlayerGroundHurt;
  static void FirePlayerGroundHurt(PlayerBHV* player, bool active) { PlayerGroundHurt.Fire(player, active); }
  static inline HubEvent<PlayerBHV*, bool> PlayerTumble;
  static void FirePlayerTumble(PlayerBHV* player, bool active) { PlayerTumble.Fire(player, active); }
  static inline HubEvent<PawnProto*, CallForPassStatus, float> UpdatePassStatus;
  static void FireUpdatePassStatus(PawnProto* player, CallForPassStatus status, float timeLeft) {
    UpdatePassStatus.Fire(player, status, timeLeft);
  }
  static inline HubEvent<PawnProto*, bool, float> UpdateInterceptStatus;
  static void FireUpdateInterceptStatus(PawnProto* player, bool canIntercept, float percentageTimeElapsed) {
    UpdateInterceptStatus.Fire(player, canIntercept, percentageTimeElapsed);
  }
  static inline HubEvent<Node*, float> PlayerArenaEntranceStarted;
  static void FirePlayerArenaEntranceStarted(Node* player, float entranceDuration) {
    PlayerArenaEntranceStarted.Fire(player, entranceDuration);
  }
  static inline HubEvent<Node*> CameraUpdated;
  static inline HubEvent<> BallActivated;
  static void FireBallActivated() { BallActivated.Fire(); }
  static inline HubEvent<> BallDeactivated;
  static void FireBallDeactivated() { BallDeactivated.Fire(); }
  static inline HubEvent<bool> BallCamToggled;
  static void FireBallCamToggled(bool isOn) { BallCamToggled.Fire(isOn); }
  static inline HubEvent<PawnProto*, PawnProto*, KillEventScoring> EventPlayerKilled;
  static void FirePlayerKilled(PawnProto* killer, PawnProto* target, int32_t points, int32_t personalPointsOnKill,
                               int32_t personalPointsOnDeath) {
    EventPlayerKilled.Fire(killer, target, KillEventScoring{points, personalPointsOnKill, personalPointsOnDeath});
  }
  static inline HubEvent<uint8_t, ScoreTypes, int32_t> ScoreChangedForTeam;
  static void FireTeamScoreChanged(uint8_t team, ScoreTypes scoreType, int32_t score) {
    ScoreChangedForTeam.Fire(team, scoreType, score);
  }
  static inline HubEvent<uint32_t, ScoreTypes, int32_t> ScoreChangedForPlayer;
  static void FirePlayerScoreChanged(uint32_t player, ScoreTypes scoreType, int32_t score) {
    ScoreChangedForPlayer.Fire(player, scoreType, score);
  }
  static inline HubEvent<uint8_t, int32_t> EventModifyTeamScore;
  static void FireModifyTeamScore(uint8_t teamId, int32_t points) { EventModifyTeamScore.Fire(teamId, points); }
  static inline HubEvent<PawnProto*, int32_t> EventLogPointsScored;
  static void FireEventLogPointsScored(PawnProto* player, int32_t pointsAdded) {
    EventLogPointsScored.Fire(player, pointsAdded);
  }
  static inline HubEvent<PawnProto*> EventLogPlayerLeftMatch;
  static void FireEventLogPlayerLeftMatch(PawnProto* player) { EventLogPlayerLeftMatch.Fire(player); }
  static inline HubEvent<PawnProto*, int32_t> ReceiveQuickChatMessage;
  static void FireReceiveQuickChatMessage(PawnProto* pawnProto, int32_t messageID) {
    ReceiveQuickChatMessage.Fire(pawnProto, messageID);
  }
  static inline HubEvent<ControlZone*, ZoneStates, ZoneStates> ControlZoneChangedState;
  static void FireControlZoneChangedState(ControlZone* controlZone, ZoneStates oldState, ZoneStates newState) {
    ControlZoneChangedState.Fire(controlZone, oldState, newState);
  }
  static inline HubEvent<ControlZone*, uint8_t, int32_t> ZoneCaptureStarted;
  static void FireZoneCaptureStarted(ControlZone* controlZone, uint8_t teamId, int32_t groupCaptureLevel) {
    ZoneCaptureStarted.Fire(controlZone, teamId, groupCaptureLevel);
  }
  static inline HubEvent<ControlZone*, uint8_t, int32_t> ZoneStealingOrClearingStarted;
  static void FireZoneStealingOrClearingStarted(ControlZone* controlZone, uint8_t teamId, int32_t groupCaptureLevel) {
    ZoneStealingOrClearingStarted.Fire(controlZone, teamId, groupCaptureLevel);
  }
  static inline HubEvent<ControlZone*, uint8_t> ZoneStealingOrClearingPaused;
  static void FireZoneStealingOrClearingPaused(ControlZone* controlZone, uint8_t capturingTeam) {
    ZoneStealingOrClearingPaused.Fire(controlZone, capturingTeam);
  }
  static inline HubEvent<ControlZone*, uint8_t, uint8_t> ZoneContested;
  static void FireZoneContested(ControlZone* controlZone, uint8_t ownerTeamId, uint8_t contestingTeamId) {
    ZoneContested.Fire(controlZone, ownerTeamId, contestingTeamId);
  }
  static inline HubEvent<ControlZone*, uint8_t, uint8_t> ControlZoneChangedOwner;
  static void FireControlZoneChangedOwner(ControlZone* controlZone, uint8_t previousOwnerTeamId,
                                          uint8_t currentOwnerTeamId) {
    ControlZoneChangedOwner.Fire(controlZone, previousOwnerTeamId, currentOwnerTeamId);
  }
  static inline HubEvent<ControlZone*, uint8_t, uint8_t> ZoneCaptured;
  static void FireZoneCaptured(ControlZone* controlZone, uint8_t previousOwnerTeamId, uint8_t currentOwnerTeamId) {
    ZoneCaptured.Fire(controlZone, previousOwnerTeamId, currentOwnerTeamId);
  }
  static inline HubEvent<ControlZone*> ZoneFreed;
  static void FireZoneFreed(ControlZone* controlZone) { ZoneFreed.Fire(controlZone); }
  static inline HubEvent<ControlZone*, uint8_t, int32_t> ZoneGroupCaptureLevelUpdate;
  static void FireZoneGroupCaptureLevelUpdate(ControlZone* controlZone, uint8_t teamId, int32_t groupCaptureLevel) {
    ZoneGroupCaptureLevelUpdate.Fire(controlZone, teamId, groupCaptureLevel);
  }
  static inline HubEvent<ControlZone*, uint8_t, float, int32_t> ZoneCaptureProgress;
  static void FireZoneCaptureProgress(ControlZone* controlZone, uint8_t teamId, float progress,
                                      int32_t amountOfPlayers) {
    ZoneCaptureProgress.Fire(controlZone, teamId, progress, amountOfPlayers);
  }
  static inline HubEvent<ControlZone*, uint8_t, int32_t> ZoneNewCaptureOrLoss;
  static void FireZoneNewCaptureOrLoss(ControlZone* controlZone, uint8_t targetTeam, int32_t points) {
    ZoneNewCaptureOrLoss.Fire(controlZone, targetTeam, points);
  }
  static inline HubEvent<ControlZone*, int32_t> ZonePointsTick;
  static void FireZonePointsTick(ControlZone* controlZone, int32_t points) { ZonePointsTick.Fire(controlZone, points); }
  static inline HubEvent<> ControlZoneVisualEvent;
  static void FireControlZoneVisualEvent() { ControlZoneVisualEvent.Fire(); }
  static inline HubEvent<ControlZone*, bool> ZoneBlinkColor;
  static void FireZoneBlinkColor(ControlZone* controlZone, bool isFaded) { ZoneBlinkColor.Fire(controlZone, isFaded); }
  static inline HubEvent<ControlZone*, bool> ZoneActivationStatus;
  static void FireZoneActivationStatus(ControlZone* controlZone, bool isActive) {
    ZoneActivationStatus.Fire(controlZone, isActive);
  }
  static inline HubEvent<uint8_t> ZoneTeamDomination;
  static void FireZoneTeamDomination(uint8_t teamId) { ZoneTeamDomination.Fire(teamId); }
  static inline HubEvent<uint8_t> TeamLostAllZones;
  static void FireTeamLostAllZones(uint8_t teamId) { TeamLostAllZones.Fire(teamId); }
  static inline HubEvent<const GameModeDominationNewCaptureInfo&> DominationNewCaptureMessage;
  static void FireDominationNewCaptureMessage(const GameModeDominationNewCaptureInfo& newCaptureInfo) {
    DominationNewCaptureMessage.Fire(newCaptureInfo);
  }
  static inline HubEvent<ReplayType, PlayerBHV*> StartReplay;
  static void FireStartReplay(ReplayType replayType, PlayerBHV* starPlayer) {
    StartReplay.Fire(replayType, starPlayer);
  }
  static inline HubEvent<> StopReplay;
  static void FireStopReplay() { StopReplay.Fire(); }
  static inline HubEvent<bool> RequestReplayTransition;
  static void FireRequestReplayTransition(bool startReplay) { RequestReplayTransition.Fire(startReplay); }
  static inline HubEvent<> GameOverReplayLastGoal;
  static void FireGameOverReplayLastGoal() { GameOverReplayLastGoal.Fire(); }
  static inline HubEvent<> GameOverReplayLastBallPossession;
  static void FireGameOverReplayLastBallPossession() { GameOverReplayLastBallPossession.Fire(); }
  static inline HubEvent<> StartEntranceCinematic;
  static void FireStartEntranceCinematic() { StartEntranceCinematic.Fire(); }
  static inline HubEvent<> StopEntranceCinematic;
  static void FireStopEntranceCinematic() { StopEntranceCinematic.Fire(); }
  static inline HubEvent<CinematicEventType> CinematicEvent;
  static void FireCinematicEvent(CinematicEventType eventType) { CinematicEvent.Fire(eventType); }
};

}  // namespace Zanter
