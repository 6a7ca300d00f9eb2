#pragma once
#include "client/game/pawn/animation/EventVFXPreset.h"
#include "client/game/vfx/dressing/ArenaDrone.h"
#include "engine/event/Call.h"
#include "engine/math/Colour.h"

#include <vector>

namespace Engine {
class Animator;
class Drawable;
class Light;
}  // namespace Engine

// The goal of the ball mode. A server would open it and count; here it is set up and shown.
namespace Zanter {

/// Base of the goal's parts, which sleep until the classic blueprint wakes them.
class GoalPart : public ZanterBehaviour {
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
};

class GoalGameplay : public GoalPart {
public:
  Call<void()> m_GoalTriggered;

  Ref<Node> GoalTrigger() const { return m_goalTrigger; }
  bool IsGoalOpened() const { return m_isGoalOpened; }

  static void Describe(Schema<GoalGameplay>& schema);

private:
  Ref<Node> m_goalTrigger;
  bool m_isGoalOpened = false;
};

/// Blades, lights and a portal.
class GoalVisual : public GoalPart {
public:
  void Initialize();
  /// The portal goes dark with them.
  void TurnOffGoalLights() const;
  void CloseTheGoal() const;
  void ResetGoal() const { CloseTheGoal(); }
  /// Where effects of a score appear.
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

/// Hovers over the goal, or over whatever its state names.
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

  /// Without a record of that state it applies its present one again.
  void SetState(GoalDroneStates state);
  GoalDroneStates CurrentState() const { return m_CurrentState.m_State; }
  void SetLightsColor(Colour colour) const;

  static void Describe(Schema<GoalDrone>& schema);

private:
  void OnStart() override;
  void ApplyState(const GoalDroneState& state);

  float m_HologramSpotlightActivationDelay = 0;  // seconds; the client has no such light to switch
  Ref<Light> m_UnderGlowLight;
  GoalDroneState m_CurrentState;
};

}  // namespace Zanter
