#pragma once
#include "base/core/ZanterBehaviour.h"
#include "shared/match/spawning/SpawningUtilities.h"
#include "shared/netcode/messages/match/RespawnMessageData.h"

namespace Zanter {

class SpawnPoint;

/// Knows how long dead pawns still have to wait, and counts the seconds down for the player of this client. The server
/// says who waits and for how long, and in the end it alone brings them back.
class RespawnManager : public ZanterBehaviour {
public:
  static constexpr int RespawnEntryInitialCount = 10, RespawnEntryReallocCount = 10, MaxConcurrentRespawnEntries = 10;

  /// Those who are new in the list begin to wait; who is no longer in it has returned.
  void ApplyState(const RespawnMessageData& respawns);

  /// Any that the team may begin at. None, and an error, when the arena has no such point.
  Ref<SpawnPoint> GetSpawnPointForTeam(uint8_t team) const;

  static void Describe(Schema<RespawnManager>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000); }
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override;

  SpawningUtilities::SelectionType m_SpawnPointSelection = SpawningUtilities::SelectionType::Random;
  RespawnMessageData m_RespawnDelays;  // with the seconds that are left
};

}  // namespace Zanter
