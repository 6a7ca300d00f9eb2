/*
 * Finds the descriptor of a team and reads its colour or name. GetTeamColor and GetTeamName both
 * go through GetTeamCustomizationDescriptor, which picks one of three lookups by the selected
 * mode. A lookup without a matching entry logs an error and falls back to m_DefaultDescriptor.
 * That one may be null as well, so both getters have a last resort of their own.
 */
#include "shared/customization/TeamCustomizationSettings.h"

#include "base/logging/Logs.h"
#include "engine/type/Schema.h"
#include "shared/pawn/data/PawnUtils.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {
namespace {

constexpr Colour Magenta{1, 0, 1, 1};

}  // namespace

void TeamCustomizationDescriptor::Describe(Schema<TeamCustomizationDescriptor>& schema) {
  using T = TeamCustomizationDescriptor;
  schema.Fields<&T::m_BaseColor, &T::m_SecondaryColor, &T::m_TeamName>();
  schema.Annotate<&T::m_TeamName>(Tessaryn::Localization::TevraIDAttribute());
}

void TeamCustomizationSettings::AttitudeEntry::Describe(Schema<AttitudeEntry>& schema) {
  schema.Fields<&AttitudeEntry::m_Attitude, &AttitudeEntry::m_TeamDescriptor>();
}

void TeamCustomizationSettings::Describe(Schema<TeamCustomizationSettings>& schema) {
  using T = TeamCustomizationSettings;
  schema.Fields<&T::m_SelectedTeamCustomizationMode, &T::m_AttitudeEntries, &T::m_TeamDescriptors,
                &T::m_UniqueAttitudeHostileTeamDescriptors>();
  // The lookups cope with null in both fields: a missing friendly descriptor is replaced by the
  // default one, and a missing default is handled by the colour and name getters.
  schema.Optional<&T::m_DefaultDescriptor, &T::m_UniqueAttitudeFriendlyDescriptor>();
}

Ref<TeamCustomizationDescriptor> TeamCustomizationSettings::GetTeamCustomizationDescriptor(uint8_t localTeam,
                                                                                           uint8_t team) const {
  switch (m_SelectedTeamCustomizationMode) {
    // This mode ignores localTeam, so a team looks the same to every player. The other two modes
    // compare the teams first.
    case TeamCustomizationMode::Unique: return GetTeamDescriptorForTeamID(team);
    case TeamCustomizationMode::Attitude:
      return GetTeamDescriptorForFightAttitude(PawnUtils::ComputeFightAttitude(localTeam, team));
    case TeamCustomizationMode::UniqueAttitude: return GetTeamDescriptorForUniqueAttitude(localTeam, team);
  }
  // Reached only if the mode holds a number outside the enum.
  return m_DefaultDescriptor;
}

Colour TeamCustomizationSettings::GetTeamColor(uint8_t localTeam, uint8_t team, bool secondary) const {
  const Ref<TeamCustomizationDescriptor> descriptor = GetTeamCustomizationDescriptor(localTeam, team);
  if (!descriptor) return Magenta;
  return secondary ? descriptor->m_SecondaryColor : descriptor->m_BaseColor;
}

std::string TeamCustomizationSettings::GetTeamName(uint8_t localTeam, uint8_t team) const {
  const Ref<TeamCustomizationDescriptor> descriptor = GetTeamCustomizationDescriptor(localTeam, team);
  return descriptor ? LocalizationDB::Localize(descriptor->m_TeamName) : "Black";
}

Ref<TeamCustomizationDescriptor> TeamCustomizationSettings::GetTeamDescriptorForTeamID(uint8_t team) const {
  // Team numbers start at 0: with 4 descriptors, teams 0 to 3 have an entry and team 4 gets the
  // default. An entry is returned as it is, even if it is null.
  if (team < m_TeamDescriptors.size()) return m_TeamDescriptors[team];
  Logs::LogError(Logs::Cat::GAMEPLAY,
                 "TeamCustomization : There is no team customization provided, using default one.");
  return m_DefaultDescriptor;
}

Ref<TeamCustomizationDescriptor> TeamCustomizationSettings::GetTeamDescriptorForFightAttitude(
    FightAttitude attitude) const {
  // The first entry with this attitude wins, so a second one for the same attitude has no effect.
  for (const AttitudeEntry& entry : m_AttitudeEntries) {
    if (entry.m_Attitude == attitude) return entry.m_TeamDescriptor;
  }
  // The two cases differ only in the message, and both return the default descriptor.
  if (m_AttitudeEntries.empty()) {
    Logs::LogError(Logs::Cat::GAMEPLAY,
                   "TeamCustomization : There is no attitude customization provided, using default one.");
  } else {
    Logs::LogError(Logs::Cat::GAMEPLAY, "TeamCustomization : There is no entry for attitude {0}, using default one.",
                   attitude);
  }
  return m_DefaultDescriptor;
}

Ref<TeamCustomizationDescriptor> TeamCustomizationSettings::GetTeamDescriptorForUniqueAttitude(uint8_t localTeam,
                                                                                               uint8_t team) const {
  if (team == localTeam) {
    if (m_UniqueAttitudeFriendlyDescriptor) return m_UniqueAttitudeFriendlyDescriptor;
    Logs::LogError(Logs::Cat::GAMEPLAY, "TeamCustomization : there is no friendly entry of the UniqueAttitude setting");
    return m_DefaultDescriptor;
  }
  // The list has no entry for the local team, so higher teams move down by one. For localTeam 1,
  // team 0 uses index 0, team 2 index 1 and team 3 index 2. The index depends on the viewer: for
  // localTeam 3, team 2 uses index 2. The subtraction can't go below zero, because a team above
  // localTeam is at least 1.
  const size_t index = team > localTeam ? team - 1u : team;
  if (index < m_UniqueAttitudeHostileTeamDescriptors.size()) return m_UniqueAttitudeHostileTeamDescriptors[index];
  Logs::LogError(Logs::Cat::GAMEPLAY,
                 "TeamCustomization : there is no entry for the specified team {0} in the hostile unique settings",
                 team);
  return m_DefaultDescriptor;
}

}  // namespace Zanter
