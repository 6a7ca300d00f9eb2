#pragma once
#include "engine/type/Schema.h"
#include "shared/pawn/data/PawnDescriptor.h"

namespace Zanter {

struct HeroOverviewAbilityData {
  int32_t m_Name = -1, m_Description = -1;  // line numbers in the localized texts
  std::string m_IconImage;                  // path of a sprite

  static void Describe(Schema<HeroOverviewAbilityData>& schema);
};

/// Texts and images that present a playable character.
class HeroOverviewTemplate : public Asset {
public:
  WeaponClass m_WeaponClass = WeaponClass::SwordAndShield;
  int32_t m_HeroName = -1, m_Class = -1, m_Role = -1, m_Description = -1;  // line numbers in the localized texts
  std::string m_ArchetypeIconImage, m_BackgroundArtwork;                   // paths of sprites
  Colour m_AbilitiesColor{1, 1, 1, 1};
  HeroOverviewAbilityData m_Ability1, m_Ability2, m_Ability3;

  static void Describe(Schema<HeroOverviewTemplate>& schema);
};

class HeroOverviewConfiguration : public Asset {
public:
  std::vector<Ref<HeroOverviewTemplate>> m_HeroOverviewTemplates;

  static void Describe(Schema<HeroOverviewConfiguration>& schema);
};

}  // namespace Zanter
