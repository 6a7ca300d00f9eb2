#include "client/game/online/progression/HeroOverviewTemplate.h"

namespace Zanter {

void HeroOverviewAbilityData::Describe(Schema<HeroOverviewAbilityData>& schema) {
  using T = HeroOverviewAbilityData;
  schema.Fields<&T::m_Name, &T::m_Description, &T::m_IconImage>();
}

void HeroOverviewTemplate::Describe(Schema<HeroOverviewTemplate>& schema) {
  using T = HeroOverviewTemplate;
  schema.Fields<&T::m_WeaponClass, &T::m_HeroName, &T::m_ArchetypeIconImage, &T::m_Class, &T::m_Role, &T::m_Description,
                &T::m_BackgroundArtwork, &T::m_AbilitiesColor, &T::m_Ability1, &T::m_Ability2, &T::m_Ability3>();
}

void HeroOverviewConfiguration::Describe(Schema<HeroOverviewConfiguration>& schema) {
  schema.Fields<&HeroOverviewConfiguration::m_HeroOverviewTemplates>();
}

}  // namespace Zanter
