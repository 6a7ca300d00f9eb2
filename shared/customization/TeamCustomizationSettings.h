#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Colour.h"
#include "shared/pawn/data/FightAttitude.h"

#include <vector>

namespace Zanter {
using namespace Engine;

/// Colours and name of a team.
class TeamCustomizationDescriptor : public Asset {
public:
  Colour m_BaseColor = Colour::Black, m_SecondaryColor = Colour::Black;
  int32_t m_TeamName = -1;  // text id

  static void Describe(Schema<TeamCustomizationDescriptor>& schema);
};

/// Selects the colours and the name of each team, possibly depending on the team of the local player.
class TeamCustomizationSettings : public Asset {
public:
  enum class TeamCustomizationMode : int32_t {
    Unique,          // each team has its own descriptor
    Attitude,        // one descriptor for the player's team, another for all opponents
    UniqueAttitude,  // one descriptor for the player's team, and a different one for each opposing team
  };
  struct AttitudeEntry {
    FightAttitude m_Attitude = FightAttitude::Friendly;
    Ref<TeamCustomizationDescriptor> m_TeamDescriptor;
    static void Describe(Schema<AttitudeEntry>& schema);
  };

  /// Returns the descriptor for the selected mode. Logs an error and returns the default descriptor if there is none.
  Ref<TeamCustomizationDescriptor> GetTeamCustomizationDescriptor(uint8_t localTeam, uint8_t team) const;
  // These use a specific mode instead of the selected one.
  Ref<TeamCustomizationDescriptor> GetTeamDescriptorForTeamID(uint8_t team) const;
  Ref<TeamCustomizationDescriptor> GetTeamDescriptorForFightAttitude(FightAttitude attitude) const;
  Ref<TeamCustomizationDescriptor> GetTeamDescriptorForUniqueAttitude(uint8_t localTeam, uint8_t team) const;
  /// Returns magenta if there is no descriptor.
  Colour GetTeamColor(uint8_t localTeam, uint8_t team, bool secondary) const;
  /// Returns the name in the player's language, or "Black" if there is no descriptor.
  std::string GetTeamName(uint8_t localTeam, uint8_t team) const;

  TeamCustomizationMode m_SelectedTeamCustomizationMode = TeamCustomizationMode::Attitude;
  Ref<TeamCustomizationDescriptor> m_DefaultDescriptor;
  std::vector<AttitudeEntry> m_AttitudeEntries;
  std::vector<Ref<TeamCustomizationDescriptor>> m_TeamDescriptors;  // indexed by team
  Ref<TeamCustomizationDescriptor> m_UniqueAttitudeFriendlyDescriptor;
  // Indexed by team, skipping the player's own.
  std::vector<Ref<TeamCustomizationDescriptor>> m_UniqueAttitudeHostileTeamDescriptors;

  static void Describe(Schema<TeamCustomizationSettings>& schema);
};

}  // namespace Zanter
