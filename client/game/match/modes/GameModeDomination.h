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

/// The rules of modes in which teams capture and hold control zones. The phases are set by the server. A client that
/// joins late or misses a snapshot continues with the phase of the next snapshot. The template is instantiated in the
/// source file.
template <class Token, class Blueprint>
class GameModeDominationBase : public TemplatedGameModeBase<Token, Blueprint, MatchEndDominationMessageData>,
                               public IDebugText {
public:
  using GameModeState = GameModeDominationStateToken::GameModeState;

  /// Behaviour trees of the phases, for servers that control them by script. Each may be null; clients don't run them.
  Ref<BehaviorTreeAsset> m_WarmupBehavior, m_InFightBehavior, m_GameOverBehavior;

  ManagedScoreTypes ScoreTypesForMode() const override { return Token::ManagedTypes; }
  int32_t TypeNameLocalizationKey() const override { return LocalizationKeys::GAMEMODE_DOMINATION; }
  bool IsInGame() const override { return m_StateToken.m_GameModeState == GameModeState::InFight; }
  bool IsFriendlyFireOn() const override;
  bool HandlesIngredientsOfType(GameModeItemType type) const override { return type == GameModeItemType::ControlZone; }
  void StartWarmupCountdown() override;
  void ActivateWarmupZones();
  void DeactivateWarmupZones();

  /// Describes the phase, the time and the points of all teams.
  std::string DebugText() const override;
  static void Describe(Schema<GameModeDominationBase>& schema);

private:
  using Base = TemplatedGameModeBase<Token, Blueprint, MatchEndDominationMessageData>;
  using Base::m_StateToken, Base::m_Timer;

  void DoInitialize() override;
  void OnUpdate(float deltatime) override;
  void OnApplyState() override;
  bool HandleMatchEndedMessageInternal(Bytes bytes, ZanterPacketReader& packet) override;

  void Begin(GameModeState state);
  void EndGame();
  void OnZoneCaptured(ControlZone* zone, uint8_t previousOwner, uint8_t newOwner);

  GameModeState m_GameModeState = GameModeState::NotStarted;  // the last phase that was applied
  bool m_WarmupCountdownActivated = false;
};

extern template class GameModeDominationBase<GameModeDominationStateToken, GameModeBlueprintDomination>;

/// The game mode of the yard, the arena that the game ships with.
class GameModeDomination : public GameModeDominationBase<GameModeDominationStateToken, GameModeBlueprintDomination> {};

}  // namespace Zanter
