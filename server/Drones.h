#pragma once
#include "engine/math/Bounds.h"
#include "engine/math/Pose.h"
#include "server/Lineup.h"
#include "shared/netcode/messages/pawn/DroneStateMessageData.h"
#include "shared/netcode/ticks/ControlInputClass.h"

namespace Engine {
class CollisionWorld;
}

namespace Zanter {
class PawnAttributesAsset;
}

namespace Zanter::Server {

/// The flying cameras of spectators. All of them are in the arena from the beginning, so a spectator can come and go
/// without a change for the players. A drone without a spectator waits at its dock above the arena.
class Drones {
public:
  /// The space in which drones can fly, and the limits of their speed.
  struct Airspace {
    Bounds m_area;
    const CollisionWorld* m_walls = nullptr;        // null without a simulation
    const PawnAttributesAsset* m_limits = nullptr;  // without them, drones don't move
  };

  void SetUp(const Lineup& lineup, const Airspace& airspace);
  /// Ignores ids that aren't those of drones.
  void Command(uint32_t id, const ControlInputClass& command);
  /// Returns the drone to its dock immediately, because its spectator has left.
  void Release(uint32_t id);
  void Tick(float seconds);

  /// Spawn records by which clients create the drones where they are now.
  std::vector<std::shared_ptr<SpawnInfoMessageData>> Records() const;
  /// Messages with the current state of each drone.
  std::span<DroneStateMessageData> States() { return m_states; }

private:
  struct Drone {
    Pose m_dock;
    Vec3 m_velocity = {};  // metres per second
    ControlInputClass m_command = {};
  };

  void MoveToDock(size_t index);
  std::optional<size_t> Find(uint32_t id) const;
  void Fly(Drone& drone, DroneStateClass& state, float seconds) const;
  void Turn(const Drone& drone, DroneStateClass& state, float seconds) const;

  Airspace m_airspace;
  std::vector<Drone> m_drones;
  std::vector<DroneStateMessageData> m_states;  // of the drone at the same index
};

}  // namespace Zanter::Server
