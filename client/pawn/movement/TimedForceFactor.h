#pragma once
#include "client/pawn/movement/CommonFactorParams.h"

#include <memory>
#include <optional>

namespace Zanter {

/// Ties one force to one body.
class BaseForceFactor {
public:
  static constexpr std::string_view DebugPrefix = "r_";

  virtual ~BaseForceFactor() = default;

  /// The parameters stay where they are until the body is let go.
  void Register(Body& body, const CommonFactorParams& params);
  // False, and nothing happens, when it pushes another body, or with another force.
  bool UnRegister(const Body& body);
  bool UnRegister(const Body& body, const CommonFactorParams& params) { return m_CFP == &params && UnRegister(body); }
  const CommonFactorParams* Params() const { return m_CFP; }

  virtual void Initialize() = 0;
  virtual void OnDestroy() = 0;
  virtual void OnFixedUpdate(float step) = 0;
  virtual void OnUpdate(float seconds) = 0;

protected:
  Ref<Body> m_RB;
  const CommonFactorParams* m_CFP = nullptr;
};

/// A force that grows, holds and fades.
class TimedForceFactor : public BaseForceFactor {
public:
  enum class StateId : int32_t { Idle, Done, Enter, Active, Exit };

  /// None, and an error, for instant forces and unknown kinds.
  static std::unique_ptr<TimedForceFactor> CreateForceSystem(ForceSystems kind);

  void Initialize() final { ChangeState(m_CFP->m_ActivateOnStart ? StateId::Enter : StateId::Done); }
  void OnDestroy() final { ChangeState(StateId::Idle); }
  void OnFixedUpdate(float step) final;
  void OnUpdate(float) final { UpdateDebugPanel(0); }

  // Start and end it, within so many seconds or in the time that the force has by itself.
  void ApplyFactor(std::optional<float> lerpTime = {});
  void StopFactor(std::optional<float> lerpTime = {});

  bool IsActive() const { return m_state == StateId::Enter || m_state == StateId::Active; }
  bool IsDone() const { return m_state == StateId::Done; }
  bool IsExitting() const { return m_state == StateId::Exit; }
  /// How far it has grown, from 0 to 1.
  float MasterSlider() const { return m_MasterSlider; }
  /// Of the last step.
  Vec3 ForceApplied() const { return m_ForceApplied; }

  float m_BehaviorSlider = 1;  // how strong it is, for whoever wants to change that

protected:
  template <class T> const T& As() const { return dynamic_cast<const T&>(*m_CFP); }
  void UpdateDebugPanel(int32_t id) const;

private:
  /// At full strength.
  virtual Vec3 ComputeForceInternal(const Body& body) = 0;
  virtual std::string GetDebugString() const { return {}; }
  virtual void OnDoneEnter() {}

  void ChangeState(StateId state, std::optional<float> lerpTime = {});
  void Push();

  StateId m_state = StateId::Idle;
  float m_curtime = 0, m_duration = -1;  // seconds in this state
  float m_MasterSlider = 1;
  Vec3 m_ForceApplied;
};

}  // namespace Zanter
