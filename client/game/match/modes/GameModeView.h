#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/math/Vec3.h"

namespace Zanter {

class ArenaEntrance;
class GameModeBase;
class GameModeBlueprintBase;
class GoalGameplay;
class GoalVisual;
class LapManager;

/// How clients play a game mode that an arena offers. It stands beside the mode's blueprint.
class GameModeView : public ZanterBehaviour {
public:
  /// Null when the mode has none, and for no blueprint.
  static Ref<GameModeView> Of(const Ref<GameModeBlueprintBase>& blueprint);

  /// Prepares what the mode needs in the scene.
  virtual void EnableAndInitializeIngredients() {}
  /// The part of the course in which a place lies; 0 when the mode has no course.
  virtual int32_t GetZoneIdFromPosition(Vec3) const { return 0; }

  Ref<GameModeBase> GameModePrefab() const { return m_GameModePrefab; }
  /// What the mode adds to the HUD. May be null.
  Ref<Node> GameModeHudPrefab() const { return m_GameModeHudPrefab; }

  static void Describe(Schema<GameModeView>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}

  Ref<GameModeBase> m_GameModePrefab;
  Ref<Node> m_GameModeHudPrefab;
};

/// For matches with a ball. What only they need in the arena sleeps until then.
class ClassicModeView : public GameModeView {
public:
  void EnableAndInitializeIngredients() override;
  int32_t GetZoneIdFromPosition(Vec3 position) const override;
  static void Describe(Schema<ClassicModeView>& schema);

  Ref<LapManager> m_lapManager;
  Ref<ArenaEntrance> m_arenaEntrance;
  Ref<GoalGameplay> m_goalGameplay;
  Ref<GoalVisual> m_goalVisual;
};

}  // namespace Zanter
