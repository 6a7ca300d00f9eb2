#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/math/Vec3.h"
#include "shared/match/data/GameModeType.h"

namespace Zanter {

class Arena;
class GameModeBase;
class GameModeOptions;
class GameScoringOptions;

/// What a game mode gets from its arena.
struct GameModeIngredientsBase {
  Ref<GameModeOptions> m_GameModeOptions;
  Ref<GameScoringOptions> m_ScoringOptions;
};

/// A game mode that an arena offers: what runs it, and by which rules. It stands in the arena's scene and registers
/// with the arena.
class GameModeBlueprintBase : public ZanterBehaviour, public GameModeIngredientsBase {
public:
  const GameModeIngredientsBase& GetGameModeIngredients() const { return *this; }
  virtual GameModeType GetGameModeType() const = 0;
  /// Prepares what the mode needs in the scene.
  virtual void EnableAndInitializeIngredients() {}
  /// In which part of its course a place lies; 0 when the mode has none.
  virtual int32_t GetZoneIdFromPosition(Vec3) const { return 0; }

  Ref<GameModeBase> GameModePrefab() const { return m_GameModePrefab; }
  /// What the mode adds to the HUD; none when that is nothing.
  Ref<Node> GameModeHudPrefab() const { return m_GameModeHudPrefab; }
  // None: everything by default.
  Ref<GameModeOptions> GameModeOptionsIngredients() const { return m_GameModeOptions; }
  Ref<GameScoringOptions> ScoringOptionsIngredients() const { return m_ScoringOptions; }

  static void Describe(Schema<GameModeBlueprintBase>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void OnArenaInitialized(Arena* arena);

  Ref<GameModeBase> m_GameModePrefab;
  Ref<Node> m_GameModeHudPrefab;
  Ref<Arena> m_arenaScript;
};

}  // namespace Zanter
