#pragma once
#include "base/core/ZanterBehaviour.h"
#include "shared/match/scripting/IScriptHost.h"

namespace Zanter {

class GameManager;

/// Gives the conditions of gameplay scripts (BaseMonitor) access to the client's match, unless they have a script host
/// of their own. It is a component of the same node as the match's GameManager.
class MatchScriptHost final : public ZanterBehaviour, private IScriptHost {
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;

  GameManager& Manager() const;
  ISimulationWorld& World() override;
  const GameModeItemManager& Items() const override;
  ZoneStatus StatusOf(const ControlZone& zone) const override;
  bool HasBlueprint() const override;
  const GameModeScoreboard* Scoreboard() override;
  GameModeTutorialWorkshopHandler* Workshops() override;
};

}  // namespace Zanter
