#pragma once
#include "client/pawn/movement/CommonFactorParams.h"

#include <optional>

namespace Zanter {

/// Pushes one body with one force, which grows, holds and fades.
class TimedForceFactor {
public:
  enum class StateId : int32_t { Idle, Done, Enter, Active, Exit };

  /// The parameters stay where they are until the body is let go.
  void Register(Body& body, const CommonFactorParams& params);
  // False, and nothing happens, when it pushes another body, or with another force.
  bool UnRegister(const Body& body);
  bool UnRegister(const Body& body, const CommonFactorParams& params);

  // Start and end it, within so many seconds or in the time that the force has by itself.
  void ApplyFactor(std::optional<float> lerpTime = {});
  void StopFactor(std::optional<float> lerpTime = {});
  void OnFixedUpdate(float step);

  StateId State() const { return m_state; }
  const CommonFactorParams* Params() const { return m_CFP; }
  /// Of the last step.
  Vec3 ForceApplied() const { return m_ForceApplied; }

  float m_BehaviorSlider = 1;  // how strong it is, for whoever wants to change that

private:
  void ChangeState(StateId state, std::optional<float> lerpTime = {});
  void Push(float strength);

  Ref<Body> m_RB;
  const CommonFactorParams* m_CFP = nullptr;
  StateId m_state = StateId::Idle;
  float m_curtime = 0, m_duration = -1;  // seconds in this state
  Vec3 m_ForceApplied;
};

}  // namespace Zanter
