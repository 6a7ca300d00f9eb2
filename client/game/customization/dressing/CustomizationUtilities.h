#pragma once
#include "shared/customization/PawnSkinDescriptor.h"
#include "shared/customization/TeamCustomizationSettings.h"

namespace Zanter {

class PawnDescriptor;
struct GameStartConfig;

/// Teams as the local player sees them, and the looks of pawns.
struct CustomizationUtilities {
  /// Magenta, and an error line, without settings.
  static Colour RetrieveTeamColor(uint8_t team, bool secondary = false);
  /// "Black", and an error line, without settings.
  static std::string RetrieveTeamName(uint8_t team);
  /// None, and an error line, without settings.
  static Ref<TeamCustomizationDescriptor> RetrieveTeamCustomizationDescriptor(uint8_t team);

  /// The skin that the player has chosen for his next match.
  static const std::string& ResolvePlayerSkin(const GameStartConfig& config);

  // Nothing happens for a skin that the character doesn't have.
  static void ApplySkin(const Node& pawn, const PawnDescriptor& descriptor, std::string_view skinName);
  /// Each item may be none.
  static void ApplyWeaponSkin(const Ref<Node>& leftItem, const Ref<Node>& rightItem, const PawnDescriptor& descriptor,
                              std::string_view skinName);

  /// An empty list leaves the item as it is.
  static void ApplyWeaponSkin(const Ref<Node>& item, const PawnSkinDescriptor::MaterialList& materials);

  /// Gives what is called so the team's colour: the clothes by which one tells friend from foe.
  static constexpr std::string_view TeamTag = "Team";
  static void ApplyTeamColor(const Node& pawn, uint8_t team);
};

}  // namespace Zanter
