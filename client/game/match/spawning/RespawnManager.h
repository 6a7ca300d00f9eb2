#pragma once
#include "base/core/ZanterBehaviour.h"
#include "shared/match/spawning/SpawningUtilities.h"
#include "shared/netcode/messages/match/RespawnMessageData.h"

namespace Zanter {

class SpawnPoint;

/// Keeps the remaining waiting times of dead pawns and shows the countdown to the player of this client. The server
/// decides how long each pawn waits, and respawns it.
class RespawnManager : public ZanterBehaviour {
public:
  static constexpr int RespawnEntryInitialCount = 10, RespawnEntryReallocCount = 10, MaxConcurrentRespawnEntries = 10;

  /// Pawns that are new in the list start to wait; pawns that are no longer in it have respawned.
  void ApplyState(const RespawnMessageData& respawns);

  /// Returns a spawn point that the team may use. Logs an error and returns null if the arena has none.
  Ref<SpawnPoint> GetSpawnPointForTeam(uint8_t team) const;

  static void Describe(Schema<RespawnManager>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000); }
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override;

  SpawningUtilities::SelectionType m_SpawnPointSelection = SpawningUtilities::SelectionType::Random;
  RespawnMessageData m_RespawnDelays;  // contains the remaining seconds
};

}  // namespace Zanter
