#pragma once
#include "client/game/pawn/animation/EventVFXPreset.h"
#include "client/game/vfx/dressing/ArenaDrone.h"
#include "engine/event/Callback.h"
#include "engine/math/Colour.h"

#include <vector>

namespace Engine {
class Animator;
class Drawable;
class Light;
}  // namespace Engine

// The goal of the ball mode. The client only shows it; a server would open it and count the goals.
namespace Zanter {

/// Base of the goal's parts. They are inactive until the ball mode activates them.
class GoalPart : public ZanterBehaviour {
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
};

class GoalGameplay : public GoalPart {
public:
  Callback<void()> m_GoalTriggered;

  Ref<Node> GoalTrigger() const { return m_goalTrigger; }
  bool IsGoalOpened() const { return m_isGoalOpened; }

  static void Describe(Schema<GoalGameplay>& schema);

private:
  Ref<Node> m_goalTrigger;
  bool m_isGoalOpened = false;
};

/// The goal's blades, lights and portal.
class GoalVisual : public GoalPart {
public:
  void Initialize();
  /// Also darkens the portal.
  void TurnOffGoalLights() const;
  void CloseTheGoal() const;
  void ResetGoal() const { CloseTheGoal(); }
  /// The node at which the effects of a goal appear.
  Ref<Node> GetGoalTransform() const { return m_VFX_SpawnPoint; }

  static void Describe(Schema<GoalVisual>& schema);

private:
  Ref<Node> m_blades;
  Ref<Animator> m_bladesAnimator;
  std::vector<Ref<Light>> m_goalLights;
  Colour m_redLightColor, m_blueLightColor;
  Ref<Drawable> m_portalMeshRenderer;
  Colour m_redPortalColor, m_bluePortalColor, m_blackPortalColor{0, 0, 0};
  Ref<Node> m_VFX_SpawnPoint, m_scoreVFXBlue, m_scoreVFXOrange;
  VFXPreset m_VFXPreset;
};

/// A drone that hovers over the goal, or over the object that its state defines.
class GoalDrone : public ArenaDrone {
public:
  enum class GoalDroneStates : uint8_t { Idle, DisplayingGoal, Count, None = 255 };

  struct GoalDroneState {
    GoalDroneStates m_State = GoalDroneStates::None;
    Ref<Node> m_TrackedTransform;
    float m_Altitude = 0;
    Vec3 m_Offset;
    Vec3 m_MinRotationAngles{5, 5, 5}, m_MaxRotationAngles{5, 5, 5};
    bool m_DisplayHologramSpotlight = false;

    static void Describe(Schema<GoalDroneState>& schema);
  };

  std::vector<GoalDroneState> m_GoalDroneStates;

  /// If there is no data for `state`, applies the current state again.
  void SetState(GoalDroneStates state);
  GoalDroneStates CurrentState() const { return m_CurrentState.m_State; }
  void SetLightsColor(Colour colour) const;

  static void Describe(Schema<GoalDrone>& schema);

private:
  void OnStart() override;
  void ApplyState(const GoalDroneState& state);

  float m_HologramSpotlightActivationDelay = 0;  // seconds; unused, because the drone has no such light in the client
  Ref<Light> m_UnderGlowLight;
  GoalDroneState m_CurrentState;
};

}  // namespace Zanter
