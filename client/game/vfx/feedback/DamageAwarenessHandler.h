#pragma once
#include "base/pools/IndexedObjectPool.h"
#include "engine/object/Node.h"
#include "shared/pawn/core/BaseHandler.h"

#include <optional>

namespace Zanter {
using namespace Engine;

/// Shows the player arrows towards those who have just hit him. They keep their bearing while the view turns.
class DamageAwarenessHandler final : public BaseHandler {
public:
  static constexpr size_t m_MaxIndicatorCounts = 5;
  static constexpr int InvalidIndex = IndexedPoolBase::InvalidIndex;

  /// None on a server.
  static DamageAwarenessHandler* Of(const PawnProto& pawn);
  /// Nothing happens for other players' pawns, nor while all arrows show others.
  void AddHit(uint32_t networkIdInstigator);

  HandlerUpdateType GetUpdateType() const override { return HandlerUpdateType::Update; }
  HandlerID GetHandlerID() const override { return HandlerID::DamageAwareness; }
  void OnGiveControl() override;
  void OnUpdate(float deltaTime, PawnContext&) override;
  void OnDestroying() override;

private:
  struct RuntimeHitData {
    uint32_t NetworkIdInstigator;
    Vec3 CameraForward;  // level, when he hit
    float StartAngle;    // degrees, of the arrow then
    int PoolIndex;
    int32_t StartTick;
  };

  void OnInitialize(PawnProto&) override {}
  Vec3 LevelCameraForward() const;
  void Turn(const RuntimeHitData& hit);

  // The first child of each is turned, and points to the right when it isn't.
  std::optional<IndexedObjectPool<Node>> m_HitDirectionalIndicators;
  std::vector<Ref<Node>> m_made;
  std::vector<RuntimeHitData> m_RuntimeHitData;
  float m_duration = 0;
  bool m_IsInitialized = false;
};

}  // namespace Zanter
