#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Colour.h"
#include "shared/pawn/data/FightAttitude.h"

#include <vector>

namespace Zanter {
using namespace Engine;

/// How a team looks and what it is called.
class TeamCustomizationDescriptor : public Asset {
public:
  Colour m_BaseColor = Colour::Black, m_SecondaryColor = Colour::Black;
  int32_t m_TeamName = -1;  // a line of text

  static void Describe(Schema<TeamCustomizationDescriptor>& schema);
};

/// Which descriptor a team has. It may depend on whose eyes see it.
class TeamCustomizationSettings : public Asset {
public:
  enum class TeamCustomizationMode : int32_t {
    Unique,          // each team has its own
    Attitude,        // friends have one, foes another
    UniqueAttitude,  // friends have one, each hostile team its own
  };
  struct AttitudeEntry {
    FightAttitude m_Attitude = FightAttitude::Friendly;
    Ref<TeamCustomizationDescriptor> m_TeamDescriptor;
    static void Describe(Schema<AttitudeEntry>& schema);
  };

  /// What is missing is logged, and the default descriptor serves instead.
  Ref<TeamCustomizationDescriptor> GetTeamCustomizationDescriptor(uint8_t localTeam, uint8_t team) const;
  // The same for one mode, whichever is selected.
  Ref<TeamCustomizationDescriptor> GetTeamDescriptorForTeamID(uint8_t team) const;
  Ref<TeamCustomizationDescriptor> GetTeamDescriptorForFightAttitude(FightAttitude attitude) const;
  Ref<TeamCustomizationDescriptor> GetTeamDescriptorForUniqueAttitude(uint8_t localTeam, uint8_t team) const;
  /// Magenta when there is no descriptor at all.
  Colour GetTeamColor(uint8_t localTeam, uint8_t team, bool secondary) const;
  /// In the player's language; "Black" when there is no descriptor at all.
  std::string GetTeamName(uint8_t localTeam, uint8_t team) const;

  TeamCustomizationMode m_SelectedTeamCustomizationMode = TeamCustomizationMode::Attitude;
  Ref<TeamCustomizationDescriptor> m_DefaultDescriptor;
  std::vector<AttitudeEntry> m_AttitudeEntries;
  std::vector<Ref<TeamCustomizationDescriptor>> m_TeamDescriptors;  // by team
  Ref<TeamCustomizationDescriptor> m_UniqueAttitudeFriendlyDescriptor;
  std::vector<Ref<TeamCustomizationDescriptor>> m_UniqueAttitudeHostileTeamDescriptors;  // by team, without the local

  static void Describe(Schema<TeamCustomizationSettings>& schema);
};

}  // namespace Zanter
