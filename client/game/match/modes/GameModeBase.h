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

/// The game mode of the running match. The rules are executed on the server. This class mirrors the server's state,
/// fires a hub event for each phase, and provides information about teams, time and scores.
class GameModeBase : public ZanterBehaviour {
public:
  /// Null outside a match.
  static Ref<GameModeBase> Running();
  /// The entry in the arena's scene for this mode, with the rules that the arena defines.
  Ref<GameModeBlueprintBase> GameModeBlueprint() const { return m_gameModeBlueprint; }

  /// The mode's state as snapshots contain it.
  virtual GameModeToken& StateToken() = 0;
  virtual ManagedScoreTypes ScoreTypesForMode() const = 0;
  /// Localization key of the mode's name.
  virtual int32_t TypeNameLocalizationKey() const = 0;
  std::string TypeName() const;
  /// Whether the match itself is being played, rather than the warm-up or the end.
  virtual bool IsInGame() const { return true; }
  virtual bool IsFriendlyFireOn() const { return CurrentGameModeOptions().m_FriendlyFireOn; }
  /// Whether the mode uses arena objects of this type.
  virtual bool HandlesIngredientsOfType(GameModeItemType) const { return false; }
  virtual void StartWarmupCountdown() {}
  virtual void ResetGameMode() {}
  /// Called once per frame with the time at which remote players are shown.
  virtual void OnCommandTick(const GameTime&) {}

  // Rules

  const GameModeOptions& CurrentGameModeOptions() const { return *m_CurrentGameModeOptions; }
  const GameScoringOptions& CurrentScoringOptions() const { return *m_CurrentScoringOptions; }
  void SetNewGameModeOptions(const Ref<GameModeOptions>& options);
  void SetNewScoringOptions(const Ref<GameScoringOptions>& options);
  /// Applies the options that the server has sent.
  void SetLocalGameOptions(const GameModeMatchInfoMessageData& options);
  int32_t GetMaxPlayersCount() const;
  /// Returns the scoring options of the running match, or null outside a match.
  static const GameScoringOptions* ActiveScoring();

  // Time, in seconds

  float GetTimer() const { return m_Timer; }
  /// Infinite if the match has no time limit.
  float GetRemainingTime() const;
  /// The longest overtime of a match; infinite if there is no limit.
  virtual float GetMaxOverTimeDuration() const { return std::numeric_limits<float>::infinity(); }
  bool IsGameTimerActive() const { return m_IsGameTimerActive; }
  void ActivateGameTimer() { m_IsGameTimerActive = true; }
  void DeactivateGameTimer() { m_IsGameTimerActive = false; }
  void ResetMainTimer() { m_Timer = 0; }

  // Scores

  struct TeamScore {
    uint8_t m_team;
    int32_t m_score;
  };
  GameModeScoreboard& Scoreboard() { return StateToken().m_Scoreboard; }
  void RegisterForScore(uint32_t pawnNetworkId, uint8_t team) { StateToken().RegisterForScore(pawnNetworkId, team); }
  void UnregisterForScore(uint32_t pawnNetworkId, uint8_t team) {
    StateToken().UnregisterForScore(pawnNetworkId, team);
  }
  // Each of these refills and returns its own list, which is valid until the next call. Copy it to keep the values.
  const std::vector<uint8_t>& UpdateWinningTeamList();                // the teams that share the highest score
  const std::vector<int32_t>& CompressScoreboard();                   // the total score of each team
  const std::vector<TeamScore>& GetTopScoringTeamList(size_t count);  // the `count` best teams, highest score first

  // The lists as they were last filled by the functions above.
  const std::vector<uint8_t>& WinningTeamList() const { return m_WinningTeamList; }
  const std::vector<int32_t>& CompressedScoreboard() const { return m_CompressedScoreboard; }
  GameModeKillFeed* KillFeed() const { return m_KillFeed.get(); }

  // Overridden by modes that show whether scoring is active.
  virtual void ActivateScoringPhase() {}
  virtual void DeactivateScoringPhase() {}
  bool m_IsScoringActive = false;  // unused; the server decides whether points count

  // Messages from the server

  void ReadToken(ZanterPacketReader& packet) { StateToken().Serialize(packet); }
  void ApplyState();
  /// Stores the results and fires the hub event for the end of the match. Ignores a message that can't be read.
  void HandleMatchEndedMessage(Bytes bytes, ZanterPacketReader& packet);

  static void Describe(Schema<GameModeBase>&) {}

protected:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnStart() override;
  void OnDestroying() final;
  // Hooks for the specific game mode, called from its start to its end.
  virtual void DoInitialize() {}
  virtual void OnStartGameModeInternal() {}
  virtual void OnDestroyingInternal() {}
  virtual void OnDestroyingSpecific() {}
  virtual void OnApplyState() {}
  /// Reads the message of the specific mode and stores its results. Returns false if it can't be read.
  virtual bool HandleMatchEndedMessageInternal(Bytes bytes, ZanterPacketReader& packet) = 0;
  void StoreResults(const MatchEndMessageData& message);

  float m_Timer = 0;

private:
  uint8_t TeamCount() const { return CurrentGameModeOptions().m_NumberOfTeams; }
  int32_t TotalOf(int team) { return Scoreboard().GetTeamScore(uint8_t(team)); }
  void StoreScoreboard(GameManager& match);
  void OnEffectList(const GameModeEffectListNotification& notification);

  // Copies, because the server's values are written into them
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
