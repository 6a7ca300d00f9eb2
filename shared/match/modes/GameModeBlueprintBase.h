#pragma once
#include "base/core/ZanterBehaviour.h"
#include "shared/match/data/GameModeType.h"

namespace Engine {
class BehaviorTreeAsset;
}

namespace Zanter {

class Arena;
class GameModeOptions;
class GameScoringOptions;

/// What a game mode gets from its arena.
struct GameModeIngredientsBase {
  Ref<GameModeOptions> m_GameModeOptions;
  Ref<GameScoringOptions> m_ScoringOptions;
};

/// A game mode that an arena offers, and its rules. It stands in the arena's scene and registers with the arena. On
/// clients a GameModeView beside it has what plays and shows the mode.
class GameModeBlueprintBase : public ZanterBehaviour, public GameModeIngredientsBase {
public:
  const GameModeIngredientsBase& GetGameModeIngredients() const { return *this; }
  virtual GameModeType GetGameModeType() const = 0;
  /// Options that the arena doesn't name are the usual ones from then on.
  virtual void EnableAndInitializeIngredients() {}

  // Null: everything by default.
  Ref<GameModeOptions> GameModeOptionsIngredients() const { return m_GameModeOptions; }
  Ref<GameScoringOptions> ScoringOptionsIngredients() const { return m_ScoringOptions; }
  /// The script that the server runs. Null for a mode without one.
  Ref<BehaviorTreeAsset> Behavior() const { return m_Behavior; }

  static void Describe(Schema<GameModeBlueprintBase>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void OnArenaInitialized(Arena* arena);

  Ref<BehaviorTreeAsset> m_Behavior;
  Ref<Arena> m_arenaScript;
};

}  // namespace Zanter
