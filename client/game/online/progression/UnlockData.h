#pragma once
#include "engine/type/Schema.h"
#include "shared/pawn/data/PawnDescriptor.h"

namespace Zanter {

class HeroOverviewTemplate;

/// Texts and images of the screen that celebrates an unlock.
class UnlockCelebrationTemplate : public Asset {
public:
  int32_t m_Title = -1, m_Description = -1;  // line numbers in the localized texts
  std::string m_ArchetypeIconImage, m_UnlockArtwork;

  static void Describe(Schema<UnlockCelebrationTemplate>& schema);
};

/// Something that the player unlocks by reaching a level. These records belong to the progression configuration and
/// are identified by their addresses.
struct UnlockData {
  enum class UnlockType : int32_t { Character, Skin, None };

  UnlockType m_Type = UnlockType::None;
  // Only used if a character is unlocked
  Ref<PawnDescriptor> m_CharacterUnlocked;
  Ref<HeroOverviewTemplate> m_HeroOverviewTemplate;
  // Only used if a skin is unlocked. The weapon class is that of the character that wears the skin
  std::string m_Skin;
  WeaponClass m_WeaponClass = WeaponClass::SwordAndShield;
  int32_t m_SkinNameTevraId = -1, m_SkinDescriptionTevraId = -1;
  // Used for characters and skins
  std::string m_UnlockThumbnail;
  Ref<UnlockCelebrationTemplate> m_UnlockCelebrationTemplate;

  bool IsCharacterOf(WeaponClass weaponClass) const {
    return m_Type == UnlockType::Character && m_CharacterUnlocked &&
           m_CharacterUnlocked->m_PawnWeaponClass == weaponClass;
  }
  bool IsSkinOf(WeaponClass weaponClass) const { return m_Type == UnlockType::Skin && m_WeaponClass == weaponClass; }

  static void Describe(Schema<UnlockData>& schema);
};

using UnlockList = std::vector<const UnlockData*>;

}  // namespace Zanter
