#pragma once
#include "client/game/vfx/dressing/ArenaDrone.h"
#include "engine/math/Curve.h"
#include "engine/math/Vec2.h"

#include <span>

namespace Zanter {

/// A drone that seems to film the match: it randomly alternates between following the ball and drifting.
class CameraDrone : public ArenaDrone {
public:
  enum class CameraState : uint8_t { TrackingBall, TrackingPlayer, Count, None = 255 };
  struct CameraStateConfig {
    CameraState m_CameraState = CameraState::None;
    float m_Weight = 0;

    static void Describe(Schema<CameraStateConfig>& schema);
  };

  void SetState(const CameraStateConfig& config);
  /// Chooses the first state whose own weight is greater than a random number below the sum of all weights, or else the
  /// last one. `states` must not be empty.
  const CameraStateConfig& GetRandomWeightedState(std::span<const CameraStateConfig> states) const;
  Ref<Node> GetBallTransform() const;
  // Not implemented: the drone follows no players and has no light.
  static Ref<Node> GetRandomPlayerTransform() { return {}; }
  void PointSpotLight() {}

  static void Describe(Schema<CameraDrone>& schema);

private:
  void UpdateState(float deltaTime) override;
  void MoveToTrackedObject(float deltaTime) override;

  std::vector<CameraStateConfig> m_CameraStates;
  Vec2 m_StateMinMaxDuration{4, 10};  // seconds
  float m_AltitudeMax = 10, m_AltitudeMin = 10;
  // These can be set in content files, but aren't used.
  Curve m_YSpeedCurve;
  float m_MaxSpeedY = 50, m_TimeToReachTargetY = 0.3f;

  float m_DelayBeforeNextStateChange = 0;
};

}  // namespace Zanter
