#include "client/game/match/show/AnnouncerSettings.h"

namespace Zanter {
namespace {

template <auto... Events> struct AnnouncerEventList {
  static void Describe(Schema<AnnouncerSettings>& schema) { schema.Fields<Events...>(); }
  static void Reset(AnnouncerSettings& settings) { ((settings.*Events).Reset(), ...); }
};
using AllAnnouncerEvents =
    AnnouncerEventList<&AnnouncerSettings::m_LastMinuteWarning, &AnnouncerSettings::m_MapIntroduction,
                       &AnnouncerSettings::m_MatchStartCountdown, &AnnouncerSettings::m_TeamAlmostLost,
                       &AnnouncerSettings::m_TeamAlmostWin, &AnnouncerSettings::m_TeamWins,
                       &AnnouncerSettings::m_LocalTeamAhead, &AnnouncerSettings::m_EnemyAhead,
                       &AnnouncerSettings::m_ZoneCapturedByYourTeam, &AnnouncerSettings::m_ZoneLostByYourTeam,
                       &AnnouncerSettings::m_ZoneDomination, &AnnouncerSettings::m_EnemyZoneDomination,
                       &AnnouncerSettings::m_LocalTeamLostAllZones, &AnnouncerSettings::m_LocalTeamIsHoardingZones,
                       &AnnouncerSettings::m_EnemyTeamIsHoardingZones>;

}  // namespace

void AnnouncerEvent::Describe(Schema<AnnouncerEvent>& schema) {
  using T = AnnouncerEvent;
  schema.Fields<&T::m_Name, &T::m_MustInteruptCurrentEvent, &T::m_Priority, &T::m_TimeToLiveInQueue,
                &T::m_EventSoundProperty, &T::m_GlobalSoundEvent, &T::m_KeySoundEvents, &T::m_HasTextEvent,
                &T::m_TextEvent>();
}

const SoundEvent* AnnouncerEvent::SoundFor(AnnouncerSoundProperties property, std::string_view key) const {
  if (property == AnnouncerSoundProperties::Global) return &m_GlobalSoundEvent;
  if (property != AnnouncerSoundProperties::KeySound) return nullptr;
  const auto found = std::ranges::find(m_KeySoundEvents, key, &KeyForSoundEvent::m_Key);
  return found == m_KeySoundEvents.end() ? nullptr : &found->m_SoundEvent;
}

void AnnouncerSettings::Describe(Schema<AnnouncerSettings>& schema) { AllAnnouncerEvents::Describe(schema); }
void AnnouncerSettings::Reset() { AllAnnouncerEvents::Reset(*this); }

void AnnouncerManagerSettings::Describe(Schema<AnnouncerManagerSettings>& schema) {
  using T = AnnouncerManagerSettings;
  schema.Fields<&T::m_TimeToFireCountdownBeforeMatch, &T::m_AlmostWinPointsToReachVictory,
                &T::m_DelayBetweenAnnouncerEvents, &T::m_MinimumTimeToDisplayTextEvent, &T::m_TeamAheadScoreDifference,
                &T::m_NumberOfZonesForHoarding>();
}

}  // namespace Zanter
