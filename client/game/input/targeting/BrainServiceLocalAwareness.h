#pragma once
#include "client/game/input/brain/BrainServiceBase.h"
#include "engine/object/Object.h"

#include <vector>

namespace Engine {
class Camera;
}

namespace Zanter {

class BrainServiceLocalAwareness;
class LocalAwarenessSettings;
class PawnProto;
class ProtoNetworkComponent;

/// Tracks whether the player knows where another skater is. Skaters are detected when the camera sees them nearby, and
/// forgotten some time after they were last seen.
class LocalAwarenessEntry {
public:
  enum class Status : int32_t { DetectedWithLOS, DetectedButLostLOS, NotDetected };

  LocalAwarenessEntry(const PawnProto& owner, BrainServiceLocalAwareness& service, ProtoNetworkComponent& observed);

  /// Checks whether the skater can be seen. `now` is game time in seconds.
  void UpdateVisibility(double now);
  bool IsDetected() const { return m_Status != Status::NotDetected; }
  /// Returns whether the skater is an enemy according to the current teams. Call it only while the skater is detected.
  bool IsHostile() const;
  /// When the skater has left the match, the pointer may only be compared and not dereferenced. The skater isn't
  /// detected then.
  PawnProto* Pawn() const { return m_Pawn; }

private:
  bool IsInRange() const;
  bool CheckVisibilityToPawn() const;
  Status UpdateStatus(bool isTested, bool hasLineOfSight, bool isInRange, double now) const;

  const PawnProto& m_OwnerPawn;
  BrainServiceLocalAwareness& m_LocalAwarenessService;
  const LocalAwarenessSettings& m_AwarenesSettings;
  Ref<ProtoNetworkComponent> m_Observed;  // null once the skater has left the match
  PawnProto* m_Pawn;
  Status m_Status = Status::NotDetected;
  double m_LastLineOfSightTimestamp = 0;  // 0: never tested
  double m_LineOfSightLostTimestamp = 0;
};

/// Determines in each frame which other skaters the player is aware of. Lock-on and HUD only use these.
class BrainServiceLocalAwareness final : public BrainServiceBase {
public:
  /// `skaters` are the skaters of the match and may include the brain's own. Skaters who join later aren't tracked.
  explicit BrainServiceLocalAwareness(std::vector<Ref<ProtoNetworkComponent>> skaters)
      : m_Skaters(std::move(skaters)) {}

  BrainServiceID GetServiceID() const override { return BrainServiceID::LocalAwareness; }
  BrainServiceUpdateType GetUpdateType() const override { return BrainServiceUpdateType::PreUpdate; }

  // The detected skaters, sorted by the time of their detection.
  const std::vector<PawnProto*>& DetectedPawns() const { return m_DetectedPawns; }
  const std::vector<PawnProto*>& DetectedEnemyPawns() const { return m_DetectedEnemyPawns; }
  size_t ObservedCount() const { return m_AwarenessEntries.size(); }

  // Functions that LocalAwarenessEntry uses
  Ref<Camera> PlayerCamera() const { return m_PlayerCamera; }
  const LocalAwarenessSettings& Settings() const { return *m_AwarenessSettings; }
  /// The number of ray casts per frame is limited. Returns false when the limit of this frame is reached.
  bool RequestLOSCheckToken();

private:
  void OnInitialize() override;
  void PreUpdate(const BrainServiceContext& context) override;

  const std::vector<Ref<ProtoNetworkComponent>> m_Skaters;
  Ref<Camera> m_PlayerCamera;
  Ref<LocalAwarenessSettings> m_AwarenessSettings;
  std::vector<LocalAwarenessEntry> m_AwarenessEntries;
  std::vector<PawnProto*> m_DetectedPawns, m_DetectedEnemyPawns;
  int32_t m_LOSChecksThisFrame = 0;
};

}  // namespace Zanter
