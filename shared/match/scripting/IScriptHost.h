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

/// Access to the match for the script of a game mode. The game server runs the scripts and implements this interface.
/// Monitors (conditions in a script) without a host of their own use that of the client's match, where the launch
/// functions do nothing.
class IScriptHost {
public:
  struct ZoneStatus {
    ZoneStates m_state;
    uint8_t m_owner;  // id of the team that holds the zone; arbitrary if none does
  };

  /// The host of the client's match. Null outside a match, and on a server.
  static IScriptHost* OfRunningMatch() { return s_ofRunningMatch; }

  /// The pawns and their surroundings.
  virtual ISimulationWorld& World() = 0;
  virtual const GameModeItemManager& Items() const = 0;
  virtual ZoneStatus StatusOf(const ControlZone& zone) const = 0;
  /// Whether the arena has rules for the current game mode, see GameModeBlueprintBase.
  virtual bool HasBlueprint() const { return true; }
  /// Null if there is no game mode.
  virtual const GameModeScoreboard* Scoreboard() = 0;
  /// The lessons of the tutorial, called workshops. Null outside the tutorial.
  virtual GameModeTutorialWorkshopHandler* Workshops() = 0;

  /// Returns the host's own copy of a monitor, because monitors have state. By default returns the asset itself.
  virtual BaseMonitor& InstanceOf(BaseMonitor& asset) { return asset; }
  virtual void LaunchEffects(const GameModeEffectList&) {}
  virtual void StartWorkshop(const TutorialWorkshop&) {}
  virtual void EndWorkshop() {}
  /// Whether the player's client has confirmed the last change of a workshop: its start, its end or a new count.
  virtual bool IsWorkshopAcknowledged() const { return true; }

protected:
  ~IScriptHost() = default;

  static inline IScriptHost* s_ofRunningMatch = nullptr;
};

/// A pawn that a monitor remembers, possibly for longer than the match exists.
class PawnHandle {
public:
  PawnHandle() = default;
  explicit PawnHandle(const PawnProto* pawn);

  /// Returns null if the pawn no longer exists, even if another pawn has its id now.
  PawnProto* In(IScriptHost* host) const;

private:
  uint32_t m_networkId = 0;
  Ref<Node> m_body;
};

}  // namespace Zanter
