#include "client/game/match/props/CameraDrone.h"

#include "client/game/match/props/BallBHV.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

Ref<Node> CameraDrone::GetBallTransform() const { return BallBHV::ModelOfMatch(GetWorld()); }

void CameraDrone::UpdateState(float deltaTime) {
  m_DelayBeforeNextStateChange -= deltaTime;
  if (m_DelayBeforeNextStateChange >= 0 || m_CameraStates.empty()) return;
  SetState(GetRandomWeightedState(m_CameraStates));
  m_DelayBeforeNextStateChange = GetWorld().GetRandom().Float(m_StateMinMaxDuration.x, m_StateMinMaxDuration.y);
}

const CameraDrone::CameraStateConfig& CameraDrone::GetRandomWeightedState(
    std::span<const CameraStateConfig> states) const {
  float sum = 0;
  for (const CameraStateConfig& state : states) sum += state.m_Weight;
  const float roll = GetWorld().GetRandom().Float(0, sum);
  return *std::find_if(states.begin(), states.end() - 1,
                       [&](const CameraStateConfig& state) { return state.m_Weight > roll; });
}

void CameraDrone::SetState(const CameraStateConfig& config) {
  if (config.m_CameraState == CameraState::TrackingBall) m_TrackedTransform = GetBallTransform();
  if (config.m_CameraState == CameraState::TrackingPlayer) m_TrackedTransform = GetRandomPlayerTransform();
  if (config.m_CameraState == CameraState::None) m_TrackedTransform = nullptr;
}

void CameraDrone::MoveToTrackedObject(float deltaTime) {
  if (!m_TrackedTransform) return;
  m_Position = SmoothDamp(m_Position, m_TrackedTransform->Position() + m_Offset, m_MovementVelocity,
                          m_TimeToReachTarget, deltaTime, m_MaxSpeed);
  m_Position.y = Clamp(m_Position.y, m_AltitudeMin, m_AltitudeMax);
  GetNode().SetPosition(m_Position);
}

void CameraDrone::CameraStateConfig::Describe(Schema<CameraStateConfig>& schema) {
  schema.Fields<&CameraStateConfig::m_CameraState, &CameraStateConfig::m_Weight>();
}

void CameraDrone::Describe(Schema<CameraDrone>& schema) {
  using T = CameraDrone;
  schema.Fields<&T::m_CameraStates, &T::m_StateMinMaxDuration, &T::m_AltitudeMax, &T::m_AltitudeMin, &T::m_YSpeedCurve,
                &T::m_MaxSpeedY, &T::m_TimeToReachTargetY>();
}

}  // namespace Zanter
