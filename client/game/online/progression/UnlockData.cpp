#include "client/game/online/progression/UnlockData.h"

namespace Zanter {

void UnlockCelebrationTemplate::Describe(Schema<UnlockCelebrationTemplate>& schema) {
  using T = UnlockCelebrationTemplate;
  schema.Fields<&T::m_Title, &T::m_Description, &T::m_ArchetypeIconImage, &T::m_UnlockArtwork>();
}

void UnlockData::Describe(Schema<UnlockData>& schema) {
  using T = UnlockData;
  schema.Fields<&T::m_Type, &T::m_Skin, &T::m_WeaponClass, &T::m_SkinNameTevraId, &T::m_SkinDescriptionTevraId,
                &T::m_UnlockThumbnail>();
  schema.Optional<&T::m_CharacterUnlocked, &T::m_HeroOverviewTemplate, &T::m_UnlockCelebrationTemplate>();
}

}  // namespace Zanter
