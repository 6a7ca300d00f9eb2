#include "client/game/match/props/GoalProps.h"

#include "engine/animation/Animator.h"
#include "engine/object/Node.h"
#include "engine/render/Drawable.h"
#include "engine/render/Light.h"
#include "engine/type/Schema.h"

namespace Zanter {

void GoalPart::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  GetNode().SetActive(false);
}

void GoalGameplay::Describe(Schema<GoalGameplay>& schema) { schema.Fields<&GoalGameplay::m_goalTrigger>(); }

void GoalVisual::Describe(Schema<GoalVisual>& schema) {
  using T = GoalVisual;
  schema.Fields<&T::m_goalLights, &T::m_redLightColor, &T::m_blueLightColor, &T::m_redPortalColor,
                &T::m_bluePortalColor, &T::m_blackPortalColor>();
  schema.Optional<&T::m_blades, &T::m_portalMeshRenderer, &T::m_VFX_SpawnPoint, &T::m_scoreVFXBlue,
                  &T::m_scoreVFXOrange>();
}

void GoalVisual::Initialize() {
  m_bladesAnimator = m_blades ? m_blades->Find<Animator>() : nullptr;
  TurnOffGoalLights();
  m_VFXPreset = {};
}

void GoalVisual::TurnOffGoalLights() const {
  for (const Ref<Light>& light : m_goalLights) light->GetNode().SetActive(false);
  if (m_portalMeshRenderer) m_portalMeshRenderer->SetValue("colour", m_blackPortalColor);
}

void GoalVisual::CloseTheGoal() const {
  if (m_bladesAnimator) m_bladesAnimator->Set("CloseGoal", 1);
}

// GoalDrone

void GoalDrone::GoalDroneState::Describe(Schema<GoalDroneState>& schema) {
  using T = GoalDroneState;
  schema.Fields<&T::m_State, &T::m_TrackedTransform, &T::m_Altitude, &T::m_Offset, &T::m_MinRotationAngles,
                &T::m_MaxRotationAngles, &T::m_DisplayHologramSpotlight>();
}

void GoalDrone::Describe(Schema<GoalDrone>& schema) {
  schema.Fields<&GoalDrone::m_HologramSpotlightActivationDelay, &GoalDrone::m_GoalDroneStates>();
  schema.Optional<&GoalDrone::m_UnderGlowLight>();
}

void GoalDrone::OnStart() {
  ArenaDrone::OnStart();
  SetState(GoalDroneStates::Idle);
}

void GoalDrone::SetState(GoalDroneStates state) {
  if (state == m_CurrentState.m_State) return;
  const auto found = std::ranges::find(m_GoalDroneStates, state, &GoalDroneState::m_State);
  if (found != m_GoalDroneStates.end()) m_CurrentState = *found;
  ApplyState(m_CurrentState);
}

void GoalDrone::ApplyState(const GoalDroneState& state) {
  m_TrackedTransform = state.m_TrackedTransform;
  m_Altitude = state.m_Altitude;
  m_Offset = state.m_Offset;
  m_MinRotationAngles = state.m_MinRotationAngles;
  m_MaxRotationAngles = state.m_MaxRotationAngles;
}

void GoalDrone::SetLightsColor(Colour colour) const {
  if (m_UnderGlowLight) m_UnderGlowLight->m_colour = colour;
}

}  // namespace Zanter
