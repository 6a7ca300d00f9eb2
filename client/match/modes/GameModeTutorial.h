#pragma once
#include "client/match/data/GameModeStateTokens.h"
#include "client/match/modes/GameModeBlueprints.h"
#include "client/match/modes/TemplatedGameModeBase.h"
#include "client/match/scripting/GameModeTutorialWorkshopHandler.h"
#include "client/ui_toolkit/data/LocalizationKeys.h"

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
