#pragma once
#include "engine/type/Schema.h"
#include "shared/pawn/data/PawnDescriptor.h"

namespace Zanter {

class HeroOverviewTemplate;

/// What the screen shows that celebrates an unlock.
class UnlockCelebrationTemplate : public Asset {
public:
  int32_t m_Title = -1, m_Description = -1;  // lines of the localized texts
  std::string m_ArchetypeIconImage, m_UnlockArtwork;

  static void Describe(Schema<UnlockCelebrationTemplate>& schema);
};

/// What a level of the progression opens. These records stand in the progression's configuration, and are told apart by
/// their addresses.
struct UnlockData {
  enum class UnlockType : int32_t { Character, Skin, None };

  UnlockType m_Type = UnlockType::None;
  // A character
  Ref<PawnDescriptor> m_CharacterUnlocked;
  Ref<HeroOverviewTemplate> m_HeroOverviewTemplate;
  // A skin, and the class that wears it
  std::string m_Skin;
  WeaponClass m_WeaponClass = WeaponClass::SwordAndShield;
  int32_t m_SkinNameTevraId = -1, m_SkinDescriptionTevraId = -1;
  // Both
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
