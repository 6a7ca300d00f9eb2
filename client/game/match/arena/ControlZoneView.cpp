#include "client/game/match/arena/ControlZoneView.h"

#include "base/events/GameplayEvents.h"
#include "base/logging/Logs.h"
#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "engine/render/Drawable.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/match/arena/ControlZone.h"

#include <cmath>

namespace Zanter {
namespace {

using enum ZoneStates;

Colour operator+(Colour a, Colour b) { return {a.r + b.r, a.g + b.g, a.b + b.b, a.a}; }

}  // namespace

void ControlZoneView::Describe(Schema<ControlZoneView>& schema) {
  using T = ControlZoneView;
  schema.Fields<&T::m_FreeColor, &T::m_ContestedColor, &T::m_BlinkingColorModifier,
                &T::m_BlinkWhenCapturingAndContested, &T::m_TimeForFullColorWhenFastBlinking, &T::m_TotalFastBlinkTime,
                &T::m_TimeForFullColorWhenSlowBlinking, &T::m_TotalSlowBlinkTime>();
  schema.Optional<&T::m_Floor, &T::m_Ring>();
}

Colour ControlZoneView::FreeColorOf(const ControlZone& zone) {
  const Ref<ControlZoneView> view = zone.GetNode().Find<ControlZoneView>();
  return view ? view->m_FreeColor : Colour(0.5f, 0.5f, 0.5f);
}

void ControlZoneView::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, true, 1001);  // updated after the zone
  m_zone = GetNode().Find<ControlZone>();
  m_zone->m_changed.Add(Bind<&ControlZoneView::OnZoneChanged>(this));
}

void ControlZoneView::OnStart() {
  m_CurrentBaseColor = m_BlinkColor = m_FreeColor;
  ShowColor(m_FreeColor);
  if (m_Floor) Logs::LogVerbose(Logs::Cat::GAMEPLAY, "Control Zone {0} - got material", GetNode().Name());
}

void ControlZoneView::OnZoneChanged() {
  const ZoneStates state = m_zone->CurrentZoneState();
  m_CurrentBaseColor = ChooseBaseColor();
  if (state != Free && state != Captured) m_BlinkColor = ChooseBlinkColor();
  ShowColor(m_CurrentBaseColor);
}

Colour ControlZoneView::ChooseBaseColor() const {
  switch (m_zone->CurrentZoneState()) {
    case Free: return m_FreeColor;
    case Contested:
    case CaptureConflict: return m_ContestedColor;
    case Captured:
    case Clearing:
    case StealingPaused:
    case ClearingPaused: return CustomizationUtilities::RetrieveTeamColor(m_zone->CurrentTeamOwner(), true);
    default: return CustomizationUtilities::RetrieveTeamColor(m_zone->CapturingTeam(), true);
  }
}

Colour ControlZoneView::ChooseBlinkColor() const {
  const bool isStolen = m_zone->CurrentZoneState() == Stealing;
  if (!isStolen && !m_zone->ZoneIsCaptured()) return m_FreeColor;
  const uint8_t team = isStolen ? m_zone->CapturingTeam() : m_zone->CurrentTeamOwner();
  const auto descriptor = CustomizationUtilities::RetrieveTeamCustomizationDescriptor(team);
  return descriptor ? descriptor->m_BaseColor : m_BlinkColor;
}

bool ControlZoneView::VerifyBlinkActivationAndAdaptBlinkTimeToState() {
  const ZoneStates state = m_zone->CurrentZoneState();
  if (state == Free || state == Captured) return false;
  const bool isSlow = state == CapturePaused || state == StealingPaused || state == ClearingPaused;
  m_CurrentTotalBlinkTime = isSlow ? m_TotalSlowBlinkTime : m_TotalFastBlinkTime;
  m_CurrentTimeForFullColorWhenBlinking =
      isSlow ? m_TimeForFullColorWhenSlowBlinking : m_TimeForFullColorWhenFastBlinking;
  return true;
}

void ControlZoneView::OnUpdate(float) {
  if (!VerifyBlinkActivationAndAdaptBlinkTimeToState() || !m_BlinkWhenCapturingAndContested) return;
  const float total = m_CurrentTotalBlinkTime, full = m_CurrentTimeForFullColorWhenBlinking;
  const bool isFaded = total > 0 && std::fmod(GetWorld().GetTime().Total(), double(total)) > double(full);
  const ZoneStates state = m_zone->CurrentZoneState();
  const bool isBrightened = state != Capturing && state != CapturePaused;
  const Colour faded = isBrightened ? m_CurrentBaseColor + m_BlinkingColorModifier : m_CurrentBaseColor;
  ShowColor(isFaded ? faded : m_BlinkColor);
  EventsContainer::Gameplay::FireZoneBlinkColor(m_zone.Get(), isFaded);
}

void ControlZoneView::ShowColor(Colour colour) {
  for (const Ref<Drawable>& part : {m_Floor, m_Ring}) {
    if (part) part->SetValue("colour", colour);
  }
}

}  // namespace Zanter
