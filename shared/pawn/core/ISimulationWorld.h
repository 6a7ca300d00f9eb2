#pragma once
#include "engine/math/Bounds.h"
#include "shared/netcode/ticks/GameTime.h"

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

/// Whether damage from the own team counts, and how much.
struct FriendlyFire {
  bool m_IsOn = false;
  float m_DamageMultiplier = 1;
};

/// The match as pawns and their abilities see it. The client's match and the game server's each are one: so both run
/// the same simulation, which touches no singleton, no camera and no effect.
class ISimulationWorld {
public:
  /// The tick that is simulated. Abilities and cooldowns count by it.
  virtual const GameTime& CommandTime() const = 0;
  /// In seconds. The life of gameplay effects counts by it.
  virtual double EngineTime() const = 0;
  /// None when there is no such pawn.
  virtual PawnProto* FindPawn(uint32_t networkId) = 0;
  /// All skaters, suspended ones included, in the order of their coming.
  virtual std::vector<PawnProto*> Pawns() const = 0;
  /// Returns the pawn that is shown by that body, or null if there is none. A server's pawns show no bodies.
  virtual PawnProto* GetPawnProtoFromVisual(const Engine::Node& /*visual*/) const { return nullptr; }
  /// A client's pawn is about to go.
  virtual void OnPawnLeaves(PawnProto&) {}
  /// For rays and walkable points; pawns move by their own character controller.
  virtual Engine::CollisionWorld& Collision() = 0;
  /// Where skaters can stand, whatever doors and placed walls there are. None in an arena without bounds.
  virtual const Engine::NavigationMesh* Navigation() const { return nullptr; }
  /// None in an arena that doesn't tell it.
  virtual std::optional<Engine::Bounds> PlayableSpace() const { return std::nullopt; }
  virtual const PawnUtils& Tables() const = 0;
  /// False while a client's match is set up or torn down: its pools can't be used then.
  virtual bool AreManagersInitialized() const { return false; }

  virtual AbilityPoolManager& Abilities() = 0;
  virtual AbilityParametersPoolManager& AbilityParameters() = 0;
  virtual FriendlyFire FriendlyFireRules() const { return {}; }
  /// None on a client.
  virtual IAbilityAuthority* Authority() { return nullptr; }
  /// None on a server.
  virtual IAbilityVisuals* Visuals() { return nullptr; }

protected:
  ~ISimulationWorld() = default;
};

}  // namespace Zanter
