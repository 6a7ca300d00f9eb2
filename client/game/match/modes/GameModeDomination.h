#pragma once
#include "client/game/match/modes/TemplatedGameModeBase.h"
#include "engine/object/IDebugText.h"
#include "shared/match/data/GameModeDominationStateToken.h"
#include "shared/match/modes/GameModeBlueprints.h"
#include "shared/netcode/messages/match/MatchEndDominationMessageData.h"
#include "shared/ui_toolkit/data/LocalizationKeys.h"

namespace Engine {
class BehaviorTreeAsset;
}

namespace Zanter {

class ControlZone;

/// The rules of modes in which teams capture control zones and hold them. The phases come from the server; a client
/// that is late or misses a snapshot goes on with the phase that it hears of. The source file instantiates it.
template <class Token, class Blueprint>
class GameModeDominationBase : public TemplatedGameModeBase<Token, Blueprint, MatchEndDominationMessageData>,
                               public IDebugText {
public:
  using GameModeState = GameModeDominationStateToken::GameModeState;

  /// Scripts of the phases, for a server that leads them by behaviour trees. Each is optional; a client runs none.
  Ref<BehaviorTreeAsset> m_WarmupBehavior, m_InFightBehavior, m_GameOverBehavior;

  ManagedScoreTypes ScoreTypesForMode() const override { return Token::ManagedTypes; }
  int32_t TypeNameLocalizationKey() const override { return LocalizationKeys::GAMEMODE_DOMINATION; }
  bool IsInGame() const override { return m_StateToken.m_GameModeState == GameModeState::InFight; }
  bool IsFriendlyFireOn() const override;
  bool HandlesIngredientsOfType(GameModeItemType type) const override { return type == GameModeItemType::ControlZone; }
  void StartWarmupCountdown() override;
  void ActivateWarmupZones();
  void DeactivateWarmupZones();

  /// Its phase and time, and the points of all teams.
  std::string DebugText() const override;
  static void Describe(Schema<GameModeDominationBase>& schema);

private:
  using Base = TemplatedGameModeBase<Token, Blueprint, MatchEndDominationMessageData>;
  using Base::m_StateToken, Base::m_Timer;

  void DoInitialize() override;
  void OnDestroyingInternal() override;
  void OnUpdate(float deltatime) override;
  void OnApplyState() override;
  bool HandleMatchEndedMessageInternal(Bytes bytes, ZanterPacketReader& packet) override;

  void Begin(GameModeState state);
  void EndGame();
  void OnZoneCaptured(ControlZone* zone, uint8_t previousOwner, uint8_t newOwner);

  GameModeState m_GameModeState = GameModeState::NotStarted;  // the last one that was applied
  bool m_WarmupCountdownActivated = false;
};

extern template class GameModeDominationBase<GameModeDominationStateToken, GameModeBlueprintDomination>;

/// The mode of the yard.
class GameModeDomination : public GameModeDominationBase<GameModeDominationStateToken, GameModeBlueprintDomination> {};

}  // namespace Zanter
