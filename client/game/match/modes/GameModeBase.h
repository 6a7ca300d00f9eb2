#pragma once
#include "base/core/ZanterBehaviour.h"
#include "client/game/match/modes/GameModeKillFeed.h"
#include "shared/match/data/GameModeItemType.h"
#include "shared/match/data/GameModeOptions.h"
#include "shared/match/data/GameModeToken.h"
#include "shared/match/data/GameScoringOptions.h"
#include "shared/netcode/messages/match/MatchEndMessageData.h"
#include "shared/netcode/ticks/GameTime.h"

#include <limits>

namespace Zanter {

class GameManager;
class GameModeBlueprintBase;
struct GameModeEffectListNotification;
struct GameModeMatchInfoMessageData;

/// The game mode of the running match. The server plays by its rules; here it mirrors the server's state, tells the hub
/// of each phase, and answers questions about teams, time and scores.
class GameModeBase : public ZanterBehaviour {
public:
  /// None outside a match.
  static Ref<GameModeBase> Running();
  /// That it was made from.
  Ref<GameModeBlueprintBase> GameModeBlueprint() const { return m_gameModeBlueprint; }

  virtual GameModeToken& StateToken() = 0;
  virtual ManagedScoreTypes ScoreTypesForMode() const = 0;
  /// The text that names the mode.
  virtual int32_t TypeNameLocalizationKey() const = 0;
  std::string TypeName() const;
  /// Whether the match itself is being played.
  virtual bool IsInGame() const { return true; }
  virtual bool IsFriendlyFireOn() const { return CurrentGameModeOptions().m_FriendlyFireOn; }
  /// Whether the mode is played for such parts of the arena.
  virtual bool HandlesIngredientsOfType(GameModeItemType) const { return false; }
  virtual void StartWarmupCountdown() {}
  virtual void ResetGameMode() {}
  /// Once in a frame, with the time at which others are shown.
  virtual void OnCommandTick(const GameTime&) {}

  // Rules ------------------------------------------------------------------------------------------------------------

  const GameModeOptions& CurrentGameModeOptions() const { return *m_CurrentGameModeOptions; }
  const GameScoringOptions& CurrentScoringOptions() const { return *m_CurrentScoringOptions; }
  void SetNewGameModeOptions(const Ref<GameModeOptions>& options);
  void SetNewScoringOptions(const Ref<GameScoringOptions>& options);
  /// What the server tells of its options.
  void SetLocalGameOptions(const GameModeMatchInfoMessageData& options);
  int32_t GetMaxPlayersCount() const;
  /// Those of the running match; none outside of one.
  static const GameScoringOptions* ScoringInForce();

  // Time, in seconds -------------------------------------------------------------------------------------------------

  float GetTimer() const { return m_Timer; }
  /// Infinite when time doesn't end the match.
  float GetRemainingTime() const;
  /// By how much a match may last longer; infinite without a limit.
  virtual float GetMaxOverTimeDuration() const { return std::numeric_limits<float>::infinity(); }
  bool IsGameTimerActive() const { return m_IsGameTimerActive; }
  void ActivateGameTimer() { m_IsGameTimerActive = true; }
  void DeactivateGameTimer() { m_IsGameTimerActive = false; }
  void ResetMainTimer() { m_Timer = 0; }

  // Scores -----------------------------------------------------------------------------------------------------------

  struct TeamScore {
    uint8_t m_team;
    int32_t m_score;
  };
  GameModeScoreboard& Scoreboard() { return StateToken().m_Scoreboard; }
  void RegisterForScore(uint32_t pawnNetworkId, uint8_t team) { StateToken().RegisterForScore(pawnNetworkId, team); }
  void UnregisterForScore(uint32_t pawnNetworkId, uint8_t team) {
    StateToken().UnregisterForScore(pawnNetworkId, team);
  }
  // Each of these fills its own list anew: copy what is to stay.
  const std::vector<uint8_t>& UpdateWinningTeamList();  // all that share the highest total
  const std::vector<int32_t>& CompressScoreboard();     // the totals by team
  const std::vector<TeamScore>& GetTopScoringTeamList(size_t count);

  // As these were last filled.
  const std::vector<uint8_t>& WinningTeamList() const { return m_WinningTeamList; }
  const std::vector<int32_t>& CompressedScoreboard() const { return m_CompressedScoreboard; }
  GameModeKillFeed* KillFeed() const { return m_KillFeed.get(); }

  // For modes that show when points count.
  virtual void ActivateScoringPhase() {}
  virtual void DeactivateScoringPhase() {}
  bool m_IsScoringActive = false;  // for whoever leads a match; the server counts in any case

  // The server -------------------------------------------------------------------------------------------------------

  void ReadToken(ZanterPacketReader& packet) { StateToken().Serialize(packet); }
  void ApplyState();
  /// Keeps the results and tells everybody. A broken message does nothing.
  void HandleMatchEndedMessage(Bytes bytes, ZanterPacketReader& packet);

  static void Describe(Schema<GameModeBase>&) {}

protected:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnStart() override;
  void OnDestroying() final;
  // What the mode itself needs from its beginning to its end.
  virtual void DoInitialize() {}
  virtual void OnStartGameModeInternal() {}
  virtual void OnDestroyingInternal() {}
  virtual void OnDestroyingSpecific() {}
  virtual void OnApplyState() {}
  /// Reads a message of the mode's own kind and keeps its results. False for a broken one.
  virtual bool HandleMatchEndedMessageInternal(Bytes bytes, ZanterPacketReader& packet) = 0;
  void KeepResults(const MatchEndMessageData& message);

  float m_Timer = 0;

private:
  uint8_t TeamCount() const { return CurrentGameModeOptions().m_NumberOfTeams; }
  int32_t TotalOf(int team) { return Scoreboard().GetTeamScore(uint8_t(team)); }
  void KeepScoreboard(GameManager& match);
  void OnEffectList(const GameModeEffectListNotification& notification);

  // Copies, as the server's values are written into them
  std::unique_ptr<GameModeOptions> m_CurrentGameModeOptions = std::make_unique<GameModeOptions>();
  std::unique_ptr<GameScoringOptions> m_CurrentScoringOptions = std::make_unique<GameScoringOptions>();
  Ref<GameModeBlueprintBase> m_gameModeBlueprint;
  std::unique_ptr<GameModeKillFeed> m_KillFeed;
  bool m_IsGameTimerActive = false;

  std::vector<uint8_t> m_WinningTeamList;
  std::vector<int32_t> m_CompressedScoreboard;
  std::vector<TeamScore> m_HudTopTeamList;
};

}  // namespace Zanter
