#pragma once
#include "client/game/match/modes/TemplatedGameModeBase.h"
#include "shared/match/data/GameModeStateTokens.h"
#include "shared/match/modes/GameModeBlueprints.h"
#include "shared/match/scripting/GameModeTutorialWorkshopHandler.h"
#include "shared/ui_toolkit/data/LocalizationKeys.h"

namespace Zanter {

/// Mode in which one player goes through workshops (lessons). The server runs the script; the client fires a hub event
/// when a workshop starts or ends.
class GameModeTutorial : public TemplatedGameModeBase<GameModeTutorialStateToken, GameModeBlueprintDomination> {
public:
  using GameModeState = GameModeTutorialStateToken::GameModeState;

  ManagedScoreTypes ScoreTypesForMode() const override { return {}; }
  int32_t TypeNameLocalizationKey() const override { return LocalizationKeys::GAMEMODE_TUTORIAL; }

  GameModeTutorialWorkshopHandler& WorkshopHandler() { return m_WorkshopHandler; }

  static void Describe(Schema<GameModeTutorial>&) {}

private:
  void DoInitialize() override;
  void OnApplyState() override { m_WorkshopHandler.UpdateState(); }

  GameModeTutorialWorkshopHandler m_WorkshopHandler;
};

}  // namespace Zanter
