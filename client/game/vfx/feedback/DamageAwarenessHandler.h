#pragma once
#include "base/pools/IndexedObjectPool.h"
#include "engine/object/Node.h"
#include "shared/pawn/core/BaseHandler.h"

#include <optional>

namespace Zanter {
using namespace Engine;

/// Shows arrows that point towards the opponents who have just hit the player. The arrows keep pointing in the same
/// direction of the world when the view turns.
class DamageAwarenessHandler final : public BaseHandler {
public:
  static constexpr size_t m_MaxIndicatorCounts = 5;
  static constexpr int InvalidIndex = IndexedPoolBase::InvalidIndex;

  /// Returns null on a server.
  static DamageAwarenessHandler* Of(const PawnProto& pawn);
  /// Does nothing for the pawns of other players, or if all arrows are in use.
  void AddHit(uint32_t networkIdInstigator);

  HandlerUpdateType GetUpdateType() const override { return HandlerUpdateType::Update; }
  HandlerID GetHandlerID() const override { return HandlerID::DamageAwareness; }
  void OnGiveControl() override;
  void OnUpdate(float deltaTime, PawnContext&) override;
  void OnDestroying() override;

private:
  struct RuntimeHitData {
    uint32_t NetworkIdInstigator;
    Vec3 CameraForward;  // horizontal direction of the camera at the time of the hit
    float StartAngle;    // angle of the arrow at that time, in degrees
    int PoolIndex;
    int32_t StartTick;
  };

  void OnInitialize(PawnProto&) override {}
  Vec3 LevelCameraForward() const;
  void Turn(const RuntimeHitData& hit);

  // The first child of each indicator is rotated. Without a rotation it points to the right.
  std::optional<IndexedObjectPool<Node>> m_HitDirectionalIndicators;
  std::vector<Ref<Node>> m_made;
  std::vector<RuntimeHitData> m_RuntimeHitData;
  float m_duration = 0;
  bool m_IsInitialized = false;
};

}  // namespace Zanter
