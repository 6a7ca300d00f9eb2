#pragma once
#include "engine/object/Node.h"
#include "shared/match/data/ZoneStates.h"

#include <span>

namespace Zanter {

using namespace Engine;

class BaseMonitor;
class ControlZone;
class GameModeEffectList;
class GameModeItemManager;
class GameModeScoreboard;
class GameModeTutorialWorkshopHandler;
class PawnProto;
class TutorialWorkshop;
struct PawnSelector;

/// The match as the script of a game mode sees it. The game server runs scripts and is their host, so they need neither
/// Main nor the hub. Tasks and monitors that have no such host look at the client's match, where launching does
/// nothing.
class IScriptHost {
public:
  struct ZoneStanding {
    ZoneStates m_state;
    uint8_t m_owner;
  };

  /// None outside a match.
  static IScriptHost* OfRunningMatch();

  /// Those that aren't suspended, in the order of their spawning. Holds until the next call.
  virtual std::span<PawnProto* const> PlayerList() = 0;
  /// Suspended ones, too. None when there is no such pawn.
  virtual PawnProto* FindPawn(uint32_t networkId) = 0;
  virtual const GameModeItemManager& Items() const = 0;
  virtual ZoneStanding StandingOf(const ControlZone& zone) const = 0;
  virtual bool HasBlueprint() const { return true; }
  /// None without a game mode.
  virtual const GameModeScoreboard* Scoreboard() = 0;
  /// None outside the tutorial.
  virtual GameModeTutorialWorkshopHandler* Workshops() = 0;

  /// Monitors keep state, so a host may have copies of its own.
  virtual BaseMonitor& InstanceOf(BaseMonitor& asset) { return asset; }
  virtual void LaunchEffects(const GameModeEffectList&) {}
  virtual void StartWorkshop(const TutorialWorkshop&) {}
  virtual void EndWorkshop() {}
  /// Whether the player has heard of the last start or end.
  virtual bool IsWorkshopAcknowledged() const { return true; }

  /// The first of the player list that it selects, or none.
  PawnProto* RetrievePawn(const PawnSelector& selector);

protected:
  ~IScriptHost() = default;
};

/// A pawn that a monitor keeps, which may outlive the match.
class PawnHandle {
public:
  PawnHandle() = default;
  explicit PawnHandle(const PawnProto* pawn);

  /// None when that pawn is gone, even if another has its id now.
  PawnProto* In(IScriptHost* host) const;

private:
  uint32_t m_networkId = 0;
  Ref<Node> m_body;
};

}  // namespace Zanter
