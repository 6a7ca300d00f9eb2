#include "client/game/match/scripting/MatchScriptHost.h"

#include "client/game/match/modes/GameModeTutorial.h"
#include "client/game/match/root/GameManager.h"
#include "engine/world/World.h"
#include "shared/match/arena/ControlZone.h"

namespace Zanter {

void MatchScriptHost::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  if (!s_ofRunningMatch) s_ofRunningMatch = this;  // a replay has a second match in addition to the running one
}

void MatchScriptHost::OnDestroying() {
  if (s_ofRunningMatch == this) s_ofRunningMatch = nullptr;
}

GameManager& MatchScriptHost::Manager() const { return *GetNode().Find<GameManager>(); }
ISimulationWorld& MatchScriptHost::World() { return Manager(); }
const GameModeItemManager& MatchScriptHost::Items() const { return *GetWorld().Get<GameModeItemManager>(); }
bool MatchScriptHost::HasBlueprint() const { return bool(Manager().GameModeBlueprint()); }

IScriptHost::ZoneStatus MatchScriptHost::StatusOf(const ControlZone& zone) const {
  return {zone.CurrentZoneState(), zone.CurrentTeamOwner()};
}

const GameModeScoreboard* MatchScriptHost::Scoreboard() {
  const Ref<GameModeBase> mode = Manager().GameMode();
  return mode ? &mode->Scoreboard() : nullptr;
}

GameModeTutorialWorkshopHandler* MatchScriptHost::Workshops() {
  auto* tutorial = dynamic_cast<GameModeTutorial*>(Manager().GameMode().Get());
  return tutorial ? &tutorial->WorkshopHandler() : nullptr;
}

}  // namespace Zanter
