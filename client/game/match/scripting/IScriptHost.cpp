#include "client/game/match/scripting/IScriptHost.h"

#include "client/game/match/arena/ControlZone.h"
#include "client/game/match/modes/GameModeTutorial.h"
#include "client/game/match/modes/PawnSelector.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/startup/boot/Main.h"

namespace Zanter {
namespace {

class RunningMatchHost final : public IScriptHost {
  static GameManager& Match() { return *Main::Instance->GameManager(); }

  std::span<PawnProto* const> PlayerList() override { return m_players = PawnSelector().RetrievePawns(); }
  PawnProto* FindPawn(uint32_t networkId) override { return Match().GetPawnProtoFromNetworkID(networkId); }
  const GameModeItemManager& Items() const override { return Main::Instance->GameModeItemManager(); }
  ZoneStanding StandingOf(const ControlZone& zone) const override {
    return {zone.CurrentZoneState(), zone.CurrentTeamOwner()};
  }
  bool HasBlueprint() const override { return bool(Match().GameModeBlueprint()); }
  const GameModeScoreboard* Scoreboard() override {
    return Match().GameMode() ? &Match().GameMode()->Scoreboard() : nullptr;
  }
  GameModeTutorialWorkshopHandler* Workshops() override {
    auto* tutorial = dynamic_cast<GameModeTutorial*>(Match().GameMode().Get());
    return tutorial ? &tutorial->WorkshopHandler() : nullptr;
  }

  std::vector<PawnProto*> m_players;
};

}  // namespace

IScriptHost* IScriptHost::OfRunningMatch() {
  static RunningMatchHost host;
  return Main::Instance && Main::Instance->GameManager() ? &host : nullptr;
}

PawnProto* IScriptHost::RetrievePawn(const PawnSelector& selector) {
  for (PawnProto* pawn : PlayerList()) {
    if (selector.IsAMatch(*pawn)) return pawn;
  }
  return nullptr;
}

PawnHandle::PawnHandle(const PawnProto* pawn) {
  if (!pawn) return;
  m_networkId = pawn->NetworkID();
  m_body = &pawn->GetNode();
}

PawnProto* PawnHandle::In(IScriptHost* host) const {
  PawnProto* pawn = host && m_body ? host->FindPawn(m_networkId) : nullptr;
  return pawn && m_body == &pawn->GetNode() ? pawn : nullptr;
}

}  // namespace Zanter
