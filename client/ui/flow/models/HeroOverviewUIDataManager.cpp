#include "client/ui/flow/models/HeroOverviewUIDataManager.h"

#include "base/binding/DataInterface.h"
#include "client/game/online/progression/HeroOverviewTemplate.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/models/Announce.h"
#include "client/ui/flow/onboarding/UIControllerProgression.h"
#include "client/ui/flow/postmatch/ProgressionElements.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

void LoadIfPresent(Ref<Sprite>& sprite, std::string_view storedPath) {
  if (const Ref<Sprite> loaded = LoadSpriteFromResources(Main::Instance->GetWorld(), storedPath)) sprite = loaded;
}

}  // namespace

void IHeroOverviewUIDataManager::Describe(Schema<IHeroOverviewUIDataManager>& s) {
  using I = IHeroOverviewUIDataManager;
  Loomark::Bindable<&I::HeroName, &I::HeroClass, &I::HeroRole, &I::HeroDescription, &I::HeroArchetypeIcon,
                    &I::HeroBackground, &I::AbilitiesColor, &I::Ability1Icon, &I::Ability1Title,
                    &I::Ability1Description, &I::Ability2Icon, &I::Ability2Title, &I::Ability2Description,
                    &I::Ability3Icon, &I::Ability3Title, &I::Ability3Description, &I::FirstTimeUse>(s);
}

void HeroOverviewUIDataManager::SetHeroOverviewTemplate(const HeroOverviewTemplate& hero) {
  using Tessaryn::Localization::LocalizationDB;
  const auto show = [](ShownAbility& shown, const HeroOverviewAbilityData& ability) {
    LoadIfPresent(shown.m_Icon, ability.m_IconImage);
    shown.m_Title = LocalizationDB::Localize(ability.m_Name);
    shown.m_Description = LocalizationDB::Localize(ability.m_Description);
  };
  m_FirstTimeUse =
      UIControllerProgression::Get()->PlayerOnboardingCurrentStep() < PlayerOnboardingSteps::WeaponSelection;
  m_HeroName = LocalizationDB::Localize(hero.m_HeroName);
  m_HeroClass = LocalizationDB::Localize(hero.m_Class);
  m_HeroRole = LocalizationDB::Localize(hero.m_Role);
  m_HeroDescription = LocalizationDB::Localize(hero.m_Description);
  LoadIfPresent(m_HeroArchetypeIcon, hero.m_ArchetypeIconImage);
  LoadIfPresent(m_HeroBackground, hero.m_BackgroundArtwork);
  m_AbilitiesColor = hero.m_AbilitiesColor;
  show(m_Ability1, hero.m_Ability1);
  show(m_Ability2, hero.m_Ability2);
  show(m_Ability3, hero.m_Ability3);

  using I = IHeroOverviewUIDataManager;
  AnnounceEach<&I::HeroName, &I::HeroClass, &I::HeroRole, &I::HeroDescription, &I::HeroArchetypeIcon,
               &I::HeroBackground, &I::Ability1Icon, &I::Ability1Title, &I::Ability1Description, &I::Ability2Icon,
               &I::Ability2Title, &I::Ability2Description, &I::Ability3Icon, &I::Ability3Title, &I::Ability3Description,
               &I::FirstTimeUse>(*this);
}

void HeroOverviewUIDataManager::ResetHeroOverviewTemplate() {
  m_HeroName = m_HeroClass = m_HeroRole = m_HeroDescription = "";
  m_HeroArchetypeIcon = m_HeroBackground = nullptr;
  m_AbilitiesColor = NoColor;
  m_Ability1 = m_Ability2 = m_Ability3 = {};
}

void HeroOverviewValues::ShownAbility::Describe(Schema<ShownAbility>& schema) {
  schema.Fields<&ShownAbility::m_Title, &ShownAbility::m_Description>();
  schema.Optional<&ShownAbility::m_Icon>();
}

void HeroOverviewUIDataManagerMock::Describe(Schema<HeroOverviewUIDataManagerMock>& schema) {
  using T = HeroOverviewUIDataManagerMock;
  schema.Fields<&T::m_HeroName, &T::m_HeroClass, &T::m_HeroRole, &T::m_HeroDescription, &T::m_AbilitiesColor,
                &T::m_Ability1, &T::m_Ability2, &T::m_Ability3, &T::m_FirstTimeUse>();
  schema.Optional<&T::m_HeroArchetypeIcon, &T::m_HeroBackground>();
}

}  // namespace Zanter
