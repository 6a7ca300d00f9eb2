#pragma once
#include "engine/math/Bounds.h"
#include "shared/netcode/ticks/GameTime.h"
#include "shared/pawn/movement/SkaterHistory.h"

#include <cstdint>
#include <optional>
#include <vector>

namespace Engine {
class CollisionWorld;
class NavigationMesh;
class Node;
}  // namespace Engine

namespace Zanter {

class AbilityParametersPoolManager;
class AbilityPoolManager;
class IAbilityAuthority;
class IAbilityVisuals;
class PawnProto;
struct PawnUtils;

/// Whether and by how much players can damage their own team.
struct FriendlyFire {
  bool m_IsOn = false;
  float m_DamageMultiplier = 1;
};

/// The match as seen by pawns and their abilities. The client's match and the game server's match both implement it.
/// Thus both run the same simulation, which uses no singletons, cameras or effects.
class ISimulationWorld {
public:
  /// The tick that is currently simulated. Abilities and cooldowns are timed by it.
  virtual const GameTime& CommandTime() const = 0;
  /// Time in seconds by which the duration of gameplay effects is measured.
  virtual double EngineTime() const = 0;
  /// Returns null if there is no such pawn.
  virtual PawnProto* FindPawn(uint32_t networkId) = 0;
  /// All skaters, including suspended ones, in the order in which they were added.
  virtual std::vector<PawnProto*> Pawns() const = 0;
  /// Returns the pawn that is shown by that body, or null if there is none. Always null on a server, which shows no
  /// bodies.
  virtual PawnProto* GetPawnProtoFromVisual(const Engine::Node& /*visual*/) const { return nullptr; }
  /// Returns the skaters that a pawn can touch in the current tick: those of an earlier snapshot, which its command
  /// acknowledges.
  virtual std::span<const SkaterHistory::Skater> SolidSkaters(int32_t /*snapshotTick*/) const { return {}; }
  /// Called on a client just before a pawn is removed.
  virtual void OnPawnLeaves(PawnProto&) {}
  /// Used for ray casts and walkable points. Pawns move by their own character controller.
  virtual Engine::CollisionWorld& Collision() = 0;
  /// The walkable ground, without regard to doors and placed walls. Null in an arena without bounds.
  virtual const Engine::NavigationMesh* Navigation() const { return nullptr; }
  /// Empty if the arena doesn't define it.
  virtual std::optional<Engine::Bounds> PlayableSpace() const { return std::nullopt; }
  virtual const PawnUtils& Tables() const = 0;
  /// For clients: false while the match is being set up or torn down, when the pools below can't be used. Always false
  /// on a server.
  virtual bool AreManagersInitialized() const { return false; }

  virtual AbilityPoolManager& Abilities() = 0;
  virtual AbilityParametersPoolManager& AbilityParameters() = 0;
  virtual FriendlyFire FriendlyFireRules() const { return {}; }
  /// Null on a client.
  virtual IAbilityAuthority* Authority() { return nullptr; }
  /// Null on a server.
  virtual IAbilityVisuals* Visuals() { return nullptr; }

protected:
  ~ISimulationWorld() = default;
};

}  // namespace Zanter
