#pragma once
#include "shared/customization/PawnSkinDescriptor.h"
#include "shared/customization/PlayerCustom.h"
#include "shared/customization/TeamCustomizationSettings.h"

namespace Zanter {

class PawnDescriptor;
struct GameStartConfig;

/// Team names and colours from the local player's point of view, and the appearance of pawns.
struct CustomizationUtilities {
  /// Returns magenta and logs an error if there are no settings.
  static Colour RetrieveTeamColor(uint8_t team, bool secondary = false);
  /// Returns "Black" and logs an error if there are no settings.
  static std::string RetrieveTeamName(uint8_t team);
  /// Returns null and logs an error if there are no settings.
  static Ref<TeamCustomizationDescriptor> RetrieveTeamCustomizationDescriptor(uint8_t team);

  /// Returns the skin that the player has selected for the next match.
  static const std::string& ResolvePlayerSkin(const GameStartConfig& config);

  // Does nothing if the character doesn't have this skin.
  static void ApplySkin(const Node& pawn, const PawnDescriptor& descriptor, std::string_view skinName);
  /// Gives the character the colour of the player's own skin, as in the menus and on the podium.
  static void ApplyComplexion(const Node& pawn, BodyType bodyType);
  /// Either item can be null.
  static void ApplyWeaponSkin(const Ref<Node>& leftItem, const Ref<Node>& rightItem, const PawnDescriptor& descriptor,
                              std::string_view skinName);

  /// Does nothing if the list is empty.
  static void ApplyWeaponSkin(const Ref<Node>& item, const PawnSkinDescriptor::MaterialList& materials);

  /// Applies the team's colour to all nodes with this name. These are the clothes by which players recognize their
  /// team.
  static constexpr std::string_view TeamTag = "Team";
  static void ApplyTeamColor(const Node& pawn, uint8_t team);
};

}  // namespace Zanter
