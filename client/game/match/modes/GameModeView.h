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

/// The client's part of a game mode that an arena offers. It is a component of the same node as the mode's blueprint.
class GameModeView : public ZanterBehaviour {
public:
  /// Returns null if the mode has no view, or if `blueprint` is null.
  static Ref<GameModeView> Of(const Ref<GameModeBlueprintBase>& blueprint);

  /// Activates the objects that the mode needs in the scene.
  virtual void EnableAndInitializeIngredients() {}
  /// Returns the section of the course that contains the position, or 0 if the mode has no course.
  virtual int32_t GetZoneIdFromPosition(Vec3) const { return 0; }

  Ref<GameModeBase> GameModePrefab() const { return m_GameModePrefab; }
  /// The elements that the mode adds to the HUD. May be null.
  Ref<Node> GameModeHudPrefab() const { return m_GameModeHudPrefab; }

  static void Describe(Schema<GameModeView>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}

  Ref<GameModeBase> m_GameModePrefab;
  Ref<Node> m_GameModeHudPrefab;
};

/// View of matches with a ball. The objects that only these need in the arena are inactive until then.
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
