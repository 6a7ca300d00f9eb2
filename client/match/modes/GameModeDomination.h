#pragma once
#include "client/match/data/GameModeDominationStateToken.h"
#include "client/match/modes/GameModeBlueprints.h"
#include "client/match/modes/TemplatedGameModeBase.h"
#include "client/netcode/messages/MatchEndDominationMessageData.h"
#include "client/ui_toolkit/data/LocalizationKeys.h"
#include "engine/object/IDebugText.h"

namespace Zanter {

class ControlZone;

/// Teams capture control zones and hold them. The phases come from the server; a client that is late or misses a
/// snapshot goes on with the phase that it hears of.
class GameModeDomination : public TemplatedGameModeBase<GameModeDominationStateToken, GameModeBlueprintDomination,
                                                        MatchEndDominationMessageData>,
                           public IDebugText {
public:
  using GameModeState = GameModeDominationStateToken::GameModeState;

  ManagedScoreTypes ScoreTypesForMode() const override { return GameModeDominationStateToken::ManagedTypes; }
  int32_t TypeNameLocalizationKey() const override { return LocalizationKeys::GAMEMODE_DOMINATION; }
  bool IsInGame() const override { return m_StateToken.m_GameModeState == GameModeState::InFight; }
  bool IsFriendlyFireOn() const override;
  bool HandlesIngredientsOfType(GameModeItemType type) const override { return type == GameModeItemType::ControlZone; }
  void StartWarmupCountdown() override;
  void ActivateWarmupZones();
  void DeactivateWarmupZones();

  /// Its phase and time, and the points of all teams.
  std::string DebugText() const override;
  static void Describe(Schema<GameModeDomination>&) {}

private:
  void DoInitialize() override;
  void OnDestroyingInternal() override;
  void OnUpdate(float deltatime) override;
  void OnApplyState() override;
  void OnMatchEnded() override;

  void Begin(GameModeState state);
  void EndGame();
  void OnZoneCaptured(ControlZone* zone, uint8_t previousOwner, uint8_t newOwner);

  GameModeState m_GameModeState = GameModeState::NotStarted;  // the last one that was applied
  bool m_WarmupCountdownActivated = false;
};

}  // namespace Zanter
