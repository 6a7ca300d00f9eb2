#pragma once
#include "engine/object/Node.h"
#include "shared/match/data/ZoneStates.h"

namespace Zanter {

using namespace Engine;

class BaseMonitor;
class ControlZone;
class GameModeEffectList;
class GameModeItemManager;
class GameModeScoreboard;
class GameModeTutorialWorkshopHandler;
class ISimulationWorld;
class PawnProto;
class TutorialWorkshop;

/// The match as the script of a game mode sees it. The game server runs scripts and is their host. Monitors that have
/// no host of their own look at the client's match, where launching does nothing.
class IScriptHost {
public:
  struct ZoneStanding {
    ZoneStates m_state;
    uint8_t m_owner;
  };

  /// The client's match. Null outside a match, and on a server.
  static IScriptHost* OfRunningMatch() { return s_ofRunningMatch; }

  /// The pawns, and what surrounds them.
  virtual ISimulationWorld& World() = 0;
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

protected:
  ~IScriptHost() = default;

  static inline IScriptHost* s_ofRunningMatch = nullptr;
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
