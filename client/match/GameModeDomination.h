#pragma once
#include "client/match/GameModeBase.h"
#include "client/match/GameModeDominationStateToken.h"
#include "client/netcode/messages/MatchEndDominationMessageData.h"

namespace Zanter {

class ControlZone;

/// Teams capture control zones and hold them. The phases come from the server; a client that is late or misses a
/// snapshot goes on with the phase that it hears of.
class GameModeDomination : public GameModeBase {
public:
  using GameModeState = GameModeDominationStateToken::GameModeState;

  GameModeDominationStateToken& StateToken() override { return m_StateToken; }
  ManagedScoreTypes ScoreTypesForMode() const override { return GameModeDominationStateToken::ManagedTypes; }
  int32_t TypeNameLocalizationKey() const override { return 152; }
  bool IsInGame() const override { return m_StateToken.m_GameModeState == GameModeState::InFight; }
  bool IsFriendlyFireOn() const override;
  bool HandlesIngredientsOfType(GameModeItemType type) const override { return type == GameModeItemType::ControlZone; }
  void StartWarmupCountdown() override;

  static void Describe(Schema<GameModeDomination>&) {}

private:
  void DoInitialize() override;
  void OnDestroyingInternal() override;
  void OnUpdate(float deltatime) override;
  void OnApplyState() override;
  MatchEndMessageData& MatchEndMessage() override { return m_MatchEndMessageData; }
  void OnMatchEnded() override;

  void Begin(GameModeState state);
  void EndGame();
  void ActivateWarmupZones();
  void DeactivateWarmupZones();
  void OnZoneCaptured(ControlZone* zone, uint8_t previousOwner, uint8_t newOwner);

  GameModeDominationStateToken m_StateToken;
  MatchEndDominationMessageData m_MatchEndMessageData;
  GameModeState m_GameModeState = GameModeState::NotStarted;  // the last one that was applied
  bool m_WarmupCountdownActivated = false;
};

}  // namespace Zanter
