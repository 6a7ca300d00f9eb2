#pragma once
#include "server/modes/Dummy.h"
#include "server/modes/Mode.h"
#include "shared/match/arena/GameModeItemManager.h"

namespace Zanter {
class AbilityGameModeEffect;
class BaseGameModeEffect;
class ControlBotGameModeEffect;
class MapIngredientGameModeEffect;
class TeleportPawnGameModeEffect;
class ToggleAbilitiesGameModeEffect;
class ToggleObjectiveWidgetGameModeEffect;
struct PawnSelector;
}  // namespace Zanter

namespace Zanter::Server {

/// Runs the server's part of the effects that a script launches, and controls the arena's NPCs.
class ScriptEffects {
public:
  /// The pawns must have been spawned already.
  ScriptEffects(const ArenaPlan& arena, Simulation& simulation, IMatchClients& clients);

  /// Runs an effect. Does nothing for effects that only concern clients.
  void Launch(const BaseGameModeEffect& effect);
  /// Gives the NPCs their commands for the next tick.
  void TickDummies();
  void HealDummies();

  const GameModeItemManager& Items() const { return m_items; }

private:
  template <class... Effects> void LaunchAs(const BaseGameModeEffect& effect);
  void Apply(const AbilityGameModeEffect& effect);
  void Apply(const ControlBotGameModeEffect& effect);
  void Apply(const MapIngredientGameModeEffect& effect);
  void Apply(const TeleportPawnGameModeEffect& effect);
  void Apply(const ToggleAbilitiesGameModeEffect& effect);
  void Apply(const ToggleObjectiveWidgetGameModeEffect& effect);

  /// Returns the selected skaters, without those that are suspended.
  std::vector<Skater*> Select(const std::optional<PawnSelector>& selector) const;
  void Switch(BaseMapIngredient& ingredient, bool isOn);
  void SetSuspended(Skater& skater, bool isSuspended);

  Simulation& m_simulation;
  IMatchClients& m_clients;
  GameModeItemManager m_items;
  std::vector<Dummy> m_dummies;
};

}  // namespace Zanter::Server
