#pragma once
#include "base/binding/BaseMockData.h"
#include "engine/canvas/drawing/Sprite.h"

namespace Zanter {
using namespace Engine;

class HeroOverviewTemplate;

/// Describes the character that the hero overview shows, with three of its abilities.
class IHeroOverviewUIDataManager : public virtual Loomark::IBaseDataManager {
public:
  virtual std::string_view HeroName() const = 0;
  virtual std::string_view HeroClass() const = 0;
  virtual std::string_view HeroRole() const = 0;
  virtual std::string_view HeroDescription() const = 0;
  virtual Ref<Sprite> HeroArchetypeIcon() const = 0;
  virtual Ref<Sprite> HeroBackground() const = 0;
  virtual Colour AbilitiesColor() const = 0;
  virtual Ref<Sprite> Ability1Icon() const = 0;
  virtual std::string_view Ability1Title() const = 0;
  virtual std::string_view Ability1Description() const = 0;
  virtual Ref<Sprite> Ability2Icon() const = 0;
  virtual std::string_view Ability2Title() const = 0;
  virtual std::string_view Ability2Description() const = 0;
  virtual Ref<Sprite> Ability3Icon() const = 0;
  virtual std::string_view Ability3Title() const = 0;
  virtual std::string_view Ability3Description() const = 0;
  /// True if the player is in the onboarding and hasn't reached the step of choosing a character yet.
  virtual bool FirstTimeUse() const = 0;
  static void Describe(Schema<IHeroOverviewUIDataManager>&);
};

/// Stores the values that the manager and its mock share.
class HeroOverviewValues : public IHeroOverviewUIDataManager {
public:
  static constexpr Colour NoColor{1, 0, 1, 1};

  std::string_view HeroName() const override { return m_HeroName; }
  std::string_view HeroClass() const override { return m_HeroClass; }
  std::string_view HeroRole() const override { return m_HeroRole; }
  std::string_view HeroDescription() const override { return m_HeroDescription; }
  Ref<Sprite> HeroArchetypeIcon() const override { return m_HeroArchetypeIcon; }
  Ref<Sprite> HeroBackground() const override { return m_HeroBackground; }
  Colour AbilitiesColor() const override { return m_AbilitiesColor; }
  Ref<Sprite> Ability1Icon() const override { return m_Ability1.m_Icon; }
  std::string_view Ability1Title() const override { return m_Ability1.m_Title; }
  std::string_view Ability1Description() const override { return m_Ability1.m_Description; }
  Ref<Sprite> Ability2Icon() const override { return m_Ability2.m_Icon; }
  std::string_view Ability2Title() const override { return m_Ability2.m_Title; }
  std::string_view Ability2Description() const override { return m_Ability2.m_Description; }
  Ref<Sprite> Ability3Icon() const override { return m_Ability3.m_Icon; }
  std::string_view Ability3Title() const override { return m_Ability3.m_Title; }
  std::string_view Ability3Description() const override { return m_Ability3.m_Description; }
  bool FirstTimeUse() const override { return m_FirstTimeUse; }

protected:
  struct ShownAbility {
    Ref<Sprite> m_Icon;
    std::string m_Title, m_Description;
    static void Describe(Schema<ShownAbility>& schema);
  };

  std::string m_HeroName, m_HeroClass, m_HeroRole, m_HeroDescription;
  Ref<Sprite> m_HeroArchetypeIcon, m_HeroBackground;
  Colour m_AbilitiesColor = NoColor;
  ShownAbility m_Ability1, m_Ability2, m_Ability3;
  bool m_FirstTimeUse = false;
};

/// The popup fills the values when it opens and clears them when it closes.
class HeroOverviewUIDataManager : public Loomark::BaseDataManager, public HeroOverviewValues {
public:
  explicit HeroOverviewUIDataManager(bool fillParameters) : BaseDataManager(fillParameters) {}

  /// Notifies the bindings of all values except the colour. If a picture is missing, the previous one stays.
  void SetHeroOverviewTemplate(const HeroOverviewTemplate& hero);
  /// Clears the values without notifying the bindings.
  void ResetHeroOverviewTemplate();
};

class HeroOverviewUIDataManagerMock : public Loomark::BaseMockData, public HeroOverviewValues {
public:
  static void Describe(Schema<HeroOverviewUIDataManagerMock>& schema);
};

}  // namespace Zanter
