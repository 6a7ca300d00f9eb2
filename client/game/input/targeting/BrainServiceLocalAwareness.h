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

/// What the player knows of one other skater: he is detected when the camera sees him nearby, and forgotten a while
/// after it has lost him.
class LocalAwarenessEntry {
public:
  enum class Status : int32_t { DetectedWithLOS, DetectedButLostLOS, NotDetected };

  LocalAwarenessEntry(const PawnProto& owner, BrainServiceLocalAwareness& service, ProtoNetworkComponent& observed);

  /// `now` is the game's time in seconds.
  void UpdateVisibility(double now);
  bool IsDetected() const { return m_Status != Status::NotDetected; }
  /// As the teams are now. Only while the skater is detected.
  bool IsHostile() const;
  /// Only good for comparing once the skater has left the match; he isn't detected then.
  PawnProto* Pawn() const { return m_Pawn; }

private:
  bool IsInRange() const;
  bool CheckVisibilityToPawn() const;
  Status UpdateStatus(bool isTested, bool hasLineOfSight, bool isInRange, double now) const;

  const PawnProto& m_OwnerPawn;
  BrainServiceLocalAwareness& m_LocalAwarenessService;
  const LocalAwarenessSettings& m_AwarenesSettings;
  Ref<ProtoNetworkComponent> m_Observed;  // owns the pawn
  PawnProto* m_Pawn;
  Status m_Status = Status::NotDetected;
  double m_LastLineOfSightTimestamp = 0;  // 0: never tested
  double m_LineOfSightLostTimestamp = 0;
};

/// Decides in each frame which other skaters the player is aware of. Lock-on and the HUD know of no others.
class BrainServiceLocalAwareness final : public BrainServiceBase {
public:
  /// The skaters of the match, which may include the brain's own. Those that come later aren't observed.
  explicit BrainServiceLocalAwareness(std::vector<Ref<ProtoNetworkComponent>> skaters)
      : m_Skaters(std::move(skaters)) {}

  BrainServiceID GetServiceID() const override { return BrainServiceID::LocalAwareness; }
  BrainServiceUpdateType GetUpdateType() const override { return BrainServiceUpdateType::PreUpdate; }

  // In the order in which they were detected.
  const std::vector<PawnProto*>& DetectedPawns() const { return m_DetectedPawns; }
  const std::vector<PawnProto*>& DetectedEnemyPawns() const { return m_DetectedEnemyPawns; }
  size_t ObservedCount() const { return m_AwarenessEntries.size(); }

  // For the entries.
  Ref<Camera> PlayerCamera() const { return m_PlayerCamera; }
  const LocalAwarenessSettings& Settings() const { return *m_AwarenessSettings; }
  /// Ray casts are rationed: false once this frame's are used up.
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
