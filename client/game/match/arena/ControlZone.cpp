#include "client/game/match/arena/ControlZone.h"

#include "base/events/GameplayEvents.h"
#include "base/logging/Logs.h"
#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "client/game/match/modes/GameModeBase.h"
#include "client/game/match/modes/PawnSelector.h"
#include "engine/log/ProfileScope.h"
#include "engine/object/Node.h"
#include "engine/physics/Collider.h"
#include "engine/render/Drawable.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/match/data/GameScoringOptions.h"
#include "shared/pawn/core/PawnProto.h"

#include <cmath>

namespace Zanter {
namespace {

using Hub = EventsContainer::Gameplay;
using enum ZoneStates;

constexpr uint8_t Nobody = 255;

Colour operator+(Colour a, Colour b) { return {a.r + b.r, a.g + b.g, a.b + b.b, a.a}; }
Colour SecondaryColor(uint8_t team) { return CustomizationUtilities::RetrieveTeamColor(team, true); }

bool IsPaused(ZoneStates state) { return state == CapturePaused || state == StealingPaused || state == ClearingPaused; }
bool IsProgressing(ZoneStates state) { return state == Capturing || state == Stealing || state == Clearing; }

}  // namespace

void ControlZone::Describe(Schema<ControlZone>& schema) {
  using T = ControlZone;
  schema.Fields<
      &T::m_TimeToCaptureZone, &T::m_TimeToStealZone, &T::m_TotalTimeToClearZone, &T::m_TimeIntervalToApplyEffect,
      &T::m_ZoneEffect, &T::m_LurkerModeActivated, &T::m_StartStatus, &T::m_StartOwner, &T::m_GroupCaptureActivated,
      &T::m_GroupCapturePlayerCap, &T::m_GroupCaptureAcceleratorPerTeamMate, &T::m_GroupStealingAcceleratorPerTeamMate,
      &T::m_GroupClearingAcceleratorPerTeamMate, &T::m_DisplayName, &T::m_FreeColor, &T::m_ContestedColor,
      &T::m_BlinkingColorModifier, &T::m_BlinkWhenCapturingAndContested, &T::m_TimeForFullColorWhenFastBlinking,
      &T::m_TotalFastBlinkTime, &T::m_TimeForFullColorWhenSlowBlinking, &T::m_TotalSlowBlinkTime>();
  schema.Optional<&T::m_Floor, &T::m_Ring, &T::m_PatrolMapData, &T::m_ChokePoints>();
}

void ControlZone::OnAwake(ZanterBehaviourRegister& rbr) {
  NetworkedProperties().m_StateReceivedEvent.Add(Bind<&ControlZone::ApplyState>(this));
  NetworkedMapIngredient::OnAwake(rbr);
  rbr.Set(this, true, 1000);
}

void ControlZone::OnStart() {
  m_CurrentBaseColor = m_BlinkColor = m_FreeColor;
  ShowColor(m_FreeColor);
  if (m_Floor) Logs::LogVerbose(Logs::Cat::GAMEPLAY, "Control Zone {0} - got material", GetNode().Name());
}

void ControlZone::SetActivated(bool isActivated) {
  isActivated ? BaseMapIngredient::Activate() : BaseMapIngredient::Deactivate();
  GetNode().SetActive(isActivated);
  Hub::FireZoneActivationStatus(this, isActivated);
}

bool ControlZone::IsPawnInsideTarget(const PawnProto& pawn) const {
  const Ref<Collider> area = GetNode().Find<Collider>();
  std::vector<ColliderId> around;
  const Vec3 middle = pawn.GetPosition() + Vec3::Up * (pawn.Height() / 2);
  pawn.World().Collision().Overlap(Shape::OfSphere(0.01f), middle, {}, around, {.m_triggers = true});
  return area && std::ranges::count(around, area->Handle()) > 0;
}

std::vector<const PawnProto*> ControlZone::GetPawnsInsideTarget() const {
  std::vector<const PawnProto*> inside;
  for (const PawnProto* pawn : PawnSelector().RetrievePawns()) {
    if (!pawn->IsDeadOrSuspended() && IsPawnInsideTarget(*pawn)) inside.push_back(pawn);
  }
  return inside;
}

bool ControlZone::IsZoneBenefitActive() const {
  const GameScoringOptions* scoring = GameModeBase::ScoringInForce();
  const ZoneStates state = m_CurrentState == CaptureConflict ? Contested : m_CurrentState;
  return scoring && scoring->m_ControlZoneTriggersTickEffectState.IsActiveIn(state);
}

int32_t ControlZone::GetZoneGroupCaptureLevel() const {
  if (!m_GroupCaptureActivated) return 0;
  const auto level = [&](const std::vector<float>& accelerators) {
    return std::min(m_NumberOfPlayers, int32_t(accelerators.size()));
  };
  switch (m_CurrentState) {
    case Capturing: return level(m_GroupCaptureAcceleratorPerTeamMate);
    case Stealing: return level(m_GroupStealingAcceleratorPerTeamMate);
    case Clearing: return level(m_GroupClearingAcceleratorPerTeamMate);
    default: return 0;
  }
}

std::string ControlZone::DebugText() const {
  const std::string state(NameOf(m_CurrentState));
  return m_ZoneIsCaptured ? Format("{0}, of team {1}", state, m_CurrentTeamOwner) : state;
}

// Snapshots ----------------------------------------------------------------------------------------------------------

void ControlZone::ApplyState(const ControlZoneMessageData& received) {
  const ProfileScope scope("ControlZoneClient.ApplyState");
  const ZoneStates oldState = m_CurrentState;
  if (received.m_CurrentState != oldState || received.m_TeamOwner != m_LastReceivedOwner) {
    m_StateOrTeamChanged = true;
    m_CurrentState = received.m_CurrentState;
    m_ZoneIsCaptured = received.m_ZoneIsCaptured;
    TakeOwners(received);
    if (m_CurrentState != oldState) Hub::FireControlZoneChangedState(this, oldState, m_CurrentState);
  }
  FireScoreEvents(received);
  m_captureProgress = received.m_ZoneCaptureProgress;
  m_NumberOfPlayers = received.m_NumberOfPlayers;
}

void ControlZone::TakeOwners(const ControlZoneMessageData& received) {
  m_LastReceivedOwner = received.m_TeamOwner;
  if (m_CurrentState == Free || m_CurrentState == StealingPaused || m_CurrentState == ClearingPaused ||
      m_CurrentState == CaptureConflict) {
    return;
  }
  SetCurrentTeamOwner(received.m_TeamOwner);
  if (m_CurrentState != Contested) m_CapturingTeam = received.m_CapturingTeam;
}

void ControlZone::FireScoreEvents(const ControlZoneMessageData& received) {
  const auto difference = [](int32_t& total, int32_t newTotal) { return newTotal - std::exchange(total, newTotal); };
  if (const int32_t points = difference(m_CurrentTotalScoreOnZoneCapture, received.m_TotalScoreGivenOnZoneCapture)) {
    Hub::FireZoneNewCaptureOrLoss(this, m_CurrentTeamOwner, points);
  }
  if (const int32_t points = difference(m_CurrentTotalScoreOnZoneLoss, received.m_TotalScoreGivenOnZoneLoss)) {
    Hub::FireZoneNewCaptureOrLoss(this, uint8_t(m_PreviousTeamOwner), points);
  }
  if (const int32_t points = difference(m_CurrentTotalScoreOnTick, received.m_TotalScoreGivenOnZoneTick)) {
    m_ApplyEffect = true;
    Hub::FireZonePointsTick(this, points);
  }
}

// Frames -------------------------------------------------------------------------------------------------------------

void ControlZone::OnUpdate(float) {
  if (std::exchange(m_StateOrTeamChanged, false)) ApplyPendingChange();
  FireProgressEvents();
  Blink();
  if (std::exchange(m_ApplyEffect, false)) Hub::FireControlZoneVisualEvent();
}

/// Shows the new state first, so that whoever hears of it finds the zone as it is.
void ControlZone::ApplyPendingChange() {
  const bool belongsToOwner = m_CurrentState == Captured || m_CurrentState == Clearing ||
                              m_CurrentState == StealingPaused || m_CurrentState == ClearingPaused;
  if (m_CurrentState == Free) {
    m_CurrentBaseColor = m_FreeColor;
  } else if (m_CurrentState == Contested || m_CurrentState == CaptureConflict) {
    m_CurrentBaseColor = m_ContestedColor;
  } else {
    m_CurrentBaseColor = SecondaryColor(belongsToOwner ? m_CurrentTeamOwner : m_CapturingTeam);
  }
  if (m_CurrentState != Free && m_CurrentState != Captured) ChooseBlinkColor();
  ShowColor(m_CurrentBaseColor);

  switch (m_CurrentState) {
    case Free: m_CapturedStateInfo = {m_CurrentTeamOwner, false}; return Hub::FireZoneFreed(this);
    case Capturing:
    case CapturePaused: return Hub::FireZoneCaptureStarted(this, m_CapturingTeam, GetZoneGroupCaptureLevel());
    case Captured: return FireCaptureEvents();
    case Stealing:
    case Clearing: return Hub::FireZoneStealingOrClearingStarted(this, m_CapturingTeam, GetZoneGroupCaptureLevel());
    case StealingPaused:
    case ClearingPaused: return Hub::FireZoneStealingOrClearingPaused(this, m_CapturingTeam);
    case Contested:
    case CaptureConflict: return Hub::FireZoneContested(this, m_CurrentTeamOwner, m_CapturingTeam);
  }
}

void ControlZone::FireCaptureEvents() {
  const uint8_t previousHolder = m_CapturedStateInfo.m_ZoneIsCaptured ? uint8_t(m_PreviousTeamOwner) : Nobody;
  m_CapturedStateInfo = {m_CurrentTeamOwner, true};
  if (previousHolder != m_CurrentTeamOwner) {
    Hub::FireControlZoneChangedOwner(this, previousHolder, m_CurrentTeamOwner);
  }
  Hub::FireZoneCaptured(this, previousHolder, m_CurrentTeamOwner);
}

void ControlZone::FireProgressEvents() {
  if (!IsProgressing(m_CurrentState) && !IsPaused(m_CurrentState)) return;
  if (IsProgressing(m_CurrentState)) {
    Hub::FireZoneGroupCaptureLevelUpdate(this, m_CapturingTeam, GetZoneGroupCaptureLevel());
  }
  Hub::FireZoneCaptureProgress(this, m_CapturingTeam, m_captureProgress, m_NumberOfPlayers);
}

bool ControlZone::VerifyBlinkActivationAndAdaptBlinkTimeToState() {
  if (m_CurrentState == Free || m_CurrentState == Captured) return false;
  const bool isSlow = IsPaused(m_CurrentState);
  m_CurrentTotalBlinkTime = isSlow ? m_TotalSlowBlinkTime : m_TotalFastBlinkTime;
  m_CurrentTimeForFullColorWhenBlinking =
      isSlow ? m_TimeForFullColorWhenSlowBlinking : m_TimeForFullColorWhenFastBlinking;
  return true;
}

void ControlZone::Blink() {
  if (!VerifyBlinkActivationAndAdaptBlinkTimeToState() || !m_BlinkWhenCapturingAndContested) return;
  const float total = m_CurrentTotalBlinkTime, full = m_CurrentTimeForFullColorWhenBlinking;
  const bool isFaded = total > 0 && std::fmod(GetWorld().GetTime().Total(), double(total)) > double(full);
  const bool isBrightened = m_CurrentState != Capturing && m_CurrentState != CapturePaused;
  const Colour faded = isBrightened ? m_CurrentBaseColor + m_BlinkingColorModifier : m_CurrentBaseColor;
  ShowColor(isFaded ? faded : m_BlinkColor);
  Hub::FireZoneBlinkColor(this, isFaded);
}

void ControlZone::ChooseBlinkColor() {
  if (m_CurrentState != Stealing && !m_ZoneIsCaptured) {
    m_BlinkColor = m_FreeColor;
    return;
  }
  const uint8_t team = m_CurrentState == Stealing ? m_CapturingTeam : m_CurrentTeamOwner;
  const auto descriptor = CustomizationUtilities::RetrieveTeamCustomizationDescriptor(team);
  if (descriptor) m_BlinkColor = descriptor->m_BaseColor;
}

void ControlZone::ShowColor(Colour colour) {
  for (const Ref<Drawable>& part : {m_Floor, m_Ring}) {
    if (part) part->SetValue("colour", colour);
  }
}

}  // namespace Zanter
