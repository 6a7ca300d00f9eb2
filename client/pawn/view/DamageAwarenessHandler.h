#pragma once
#include "client/pawn/core/BaseHandler.h"
#include "engine/object/Node.h"

#include <array>
#include <optional>

namespace Zanter {
using namespace Engine;

/// Shows the player arrows towards those who have just hit him. They keep their bearing while the view turns.
class DamageAwarenessHandler final : public BaseHandler {
public:
  static constexpr size_t m_MaxIndicatorCounts = 5;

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
    Vec3 m_towards;   // the attacker, when he hit
    float m_age = 0;  // seconds
  };
  struct Indicator {
    Ref<Node> m_node;  // its first child is turned, and points to the right when it isn't
    std::optional<RuntimeHitData> m_hit;
  };

  void OnInitialize(PawnProto&) override {}
  void Show(const Indicator& indicator) const;

  std::array<Indicator, m_MaxIndicatorCounts> m_HitDirectionalIndicators;
  float m_duration = 0;
  bool m_IsInitialized = false;
};

}  // namespace Zanter
