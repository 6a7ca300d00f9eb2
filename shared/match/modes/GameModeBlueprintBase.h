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

/// Rules that an arena defines for a game mode. Null means the default rules.
struct GameModeIngredientsBase {
  Ref<GameModeOptions> m_GameModeOptions;
  Ref<GameScoringOptions> m_ScoringOptions;
};

/// A game mode that an arena supports, with its rules. It is part of the arena's scene and registers itself with the
/// arena. On clients, a GameModeView on the same node creates and displays the mode.
class GameModeBlueprintBase : public ZanterBehaviour, public GameModeIngredientsBase {
public:
  const GameModeIngredientsBase& GetGameModeIngredients() const { return *this; }
  virtual GameModeType GetGameModeType() const = 0;
  /// Uses the default rules where the arena doesn't define any.
  virtual void EnableAndInitializeIngredients() {}

  // These return null if the default rules apply.
  Ref<GameModeOptions> GameModeOptionsIngredients() const { return m_GameModeOptions; }
  Ref<GameScoringOptions> ScoringOptionsIngredients() const { return m_ScoringOptions; }
  /// The behaviour tree that the server runs as the script of the mode. Null for a mode without a script.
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
