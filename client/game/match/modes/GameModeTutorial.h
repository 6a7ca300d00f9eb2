#pragma once
#include "client/game/match/modes/GameModeBlueprints.h"
#include "client/game/match/modes/TemplatedGameModeBase.h"
#include "client/game/match/scripting/GameModeTutorialWorkshopHandler.h"
#include "shared/match/data/GameModeStateTokens.h"
#include "shared/ui_toolkit/data/LocalizationKeys.h"

namespace Engine {
class BehaviorTreeAsset;
}

namespace Zanter {

/// One player goes through workshops. The server runs the script; here the hub hears of each start and end.
class GameModeTutorial : public TemplatedGameModeBase<GameModeTutorialStateToken, GameModeBlueprintDomination> {
public:
  using GameModeState = GameModeTutorialStateToken::GameModeState;

  ManagedScoreTypes ScoreTypesForMode() const override { return {}; }
  int32_t TypeNameLocalizationKey() const override { return LocalizationKeys::GAMEMODE_TUTORIAL; }

  GameModeTutorialWorkshopHandler& WorkshopHandler() { return m_WorkshopHandler; }
  /// The script, for the server.
  Ref<BehaviorTreeAsset> Behavior() const { return m_Behavior; }

  static void Describe(Schema<GameModeTutorial>& schema);

private:
  void DoInitialize() override;
  void OnApplyState() override { m_WorkshopHandler.UpdateState(); }

  Ref<BehaviorTreeAsset> m_Behavior;
  GameModeTutorialWorkshopHandler m_WorkshopHandler;
};

}  // namespace Zanter
