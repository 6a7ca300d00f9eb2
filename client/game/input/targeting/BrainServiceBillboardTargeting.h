#pragma once
#include "base/events/HubSubscriptions.h"
#include "client/game/input/brain/BrainServiceBase.h"
#include "client/game/input/targeting/Billboard.h"
#include "engine/object/Object.h"
#include "shared/input/LockTargetInput.h"

#include <optional>
#include <vector>

namespace Engine {
class Camera;
}

namespace Zanter {

class BrainServiceLocalAwareness;

/// Soft targeting, aim assist and lock-on. In each frame it creates rectangles on the screen (billboards) around the
/// enemies that the player has detected. It writes into the command which enemy the player aims at, the direction of
/// the aim assist, and the locked target.
///
/// A tap or a press of the lock button has an effect once, in the next frame. The lock then lasts until the player
/// releases it, or until the enemy is out of range, behind the camera or no longer detected.
class BrainServiceBillboardTargeting final : public BrainServiceBase, public HubSubscriber {
public:
  static constexpr uint32_t NoTarget = ControlInputClass::InvalidBillboardID;

  BrainServiceID GetServiceID() const override { return BrainServiceID::BillboardTargeting; }
  BrainServiceUpdateType GetUpdateType() const override { return BrainServiceUpdateType::PreUpdate; }

  uint32_t LockTargetNetworkID() const { return m_LockTargetNetworkID; }
  const std::vector<BillboardGroup>& BillboardsList() const { return m_BillboardsList; }
  Vec2 ReticuleDimensions() const;
  /// Releases the lock, and discards a tap or press that hasn't had its effect yet. All callers pass NoTarget.
  void ResetLockTarget(uint32_t networkId);

private:
  void OnInitialize() override;
  void OnShutdown() override { m_hub.Clear(); }
  void PreUpdate(const BrainServiceContext& context) override;

  void BuildBillboards();
  /// Returns an index in m_BillboardsList, or -1 if the cursor selects no enemy.
  int32_t FindClosestTargetBillboardIndex() const;
  void ComputeAdhesionSpeedDir(const BillboardGroup* target, ControlInputClass& command) const;
  bool IsInLockRange(const BillboardGroup& group) const;
  void UpdateLockTargetNetworkID(ControlInputClass& command);
  void UpdateLockTargetAvaliability();

  void OnNewTargetLockInput(LockTargetInput input, Vec2 screenPosition);
  void OnLockTargetChange(uint32_t networkId, bool isTeammate);

  HubSubscriptions m_hub;
  Ref<Camera> m_PlayerCamera;
  Ref<BillboardTargetingSettings> m_BillboardTargetingSettings;
  const BrainServiceLocalAwareness* m_LocalAwarenessService = nullptr;  // service of the same brain

  BillboardCursor m_Cursor;
  std::vector<BillboardGroup> m_BillboardsList;
  bool m_isTargetAvailable = false;       // whether the player can lock on to somebody; the lock button shows it
  uint32_t m_TargetNetworkID = NoTarget;  // enemy under the reticule
  uint32_t m_LockTargetNetworkID = NoTarget;
  bool m_IsLocked = false;
  std::optional<int32_t> m_ButtonPressedStartTick;
};

}  // namespace Zanter
