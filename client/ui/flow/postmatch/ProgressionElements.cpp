#include "client/ui/flow/postmatch/ProgressionElements.h"

#include "base/logging/Logs.h"
#include "client/game/match/ending/PlayerStatsTracker.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/game/online/progression/HeroOverviewTemplate.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/drawing/Sprite.h"
#include "engine/canvas/text/Label.h"
#include "engine/canvas/widgets/Slider.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

const Progression::ProgressionCalculator& GetProgressionCalculator() {
  return Main::Instance->PlayerStatsTracker().ProgressionCalculator();
}

const PlayerSlot::ProgressionData* PlayersProgression() {
  PlayerSlotModule* slots = OnlineManager::Current() ? OnlineManager::Current()->PlayerSlotModule() : nullptr;
  return slots ? &slots->Progression() : nullptr;
}

std::string LabelOfLadder(const Progression::Ladder& ladder) {
  constexpr int32_t LadderLine = 376;
  return LocalizationDB::LocalizeFormat(LadderLine, LocalizationDB::Localize(ladder.m_Id));
}

float& ElementWidth(const Component& element) { return element.GetNode().Find<RectTransform>()->m_size.x; }

Ref<Sprite> LoadSpriteFromResources(World& world, std::string_view storedPath) {
  constexpr std::string_view Folder = "/Resources/";
  if (const size_t folder = storedPath.find(Folder); folder != storedPath.npos) {
    storedPath.remove_prefix(folder + Folder.size());
    storedPath = storedPath.substr(0, storedPath.rfind('.'));
  }
  Content& content = *world.Get<Content>();
  return content.Has(storedPath) ? content.Load<Sprite>(storedPath) : nullptr;
}

// Tiers

void UIProgressionBarItemContainer::Initialize(int32_t tier, int64_t trophyPointsNeeded, bool isLastTier) {
  constexpr int32_t TierLine = 374;
  m_TrophyPoints->SetText(isLastTier ? "" : std::to_string(trophyPointsNeeded));
  m_ItemText->SetText(LocalizationDB::LocalizeFormat(TierLine, tier));
}

void UIProgressionBarItemContainer::InitializeFillAmount(const ProgressionData& data,
                                                         const Progression::ProgressionStep& step, bool isLevelReached,
                                                         bool isAnimated) {
  if (!GetProgressionCalculator().ProgressionConfiguration()) {
    return Logs::LogWarning(Logs::Cat::UI,
                            "UIProgressionBarItemContainer - InitializeFillAmount - ProgressionCalculator was null, "
                            "couldn't initialize fill amounts");
  }
  isAnimated ? InitializePreviousFillAmount(data, step) : InitializeCurrentFillAmount(data, step, isLevelReached);
}

void UIProgressionBarItemContainer::InitializeCurrentFillAmount(const ProgressionData& data,
                                                                const Progression::ProgressionStep& step,
                                                                bool isLevelReached) {
  if (!isLevelReached) return SetFillAmount(EmptyFillAmount, false, 0);
  const bool isPassed = step.m_Level != data.m_CurrentLevel || step.m_LadderIndex != data.m_CurrentLadder;
  if (isPassed) return SetFillAmount(FullFillAmount, false, 0);
  FillUpTo(step.m_Tier, data.m_CurrentTier, data.m_CurrentTrophyPoints);
}

void UIProgressionBarItemContainer::InitializePreviousFillAmount(const ProgressionData& data,
                                                                 const Progression::ProgressionStep& step) {
  const Progression::ProgressionStep& previous =
      *GetProgressionCalculator().GetProgressionStep(data.m_PreviousTrophyPoints);
  const bool isReachedLater = step.m_Level > previous.m_Level || step.m_LadderIndex != previous.m_LadderIndex;
  if (isReachedLater) return SetFillAmount(EmptyFillAmount, false, 0);
  FillUpTo(step.m_Tier, previous.m_Tier, data.m_PreviousTrophyPoints);
}

void UIProgressionBarItemContainer::FillUpTo(int32_t tier, int32_t playersTier, int64_t trophyPoints) {
  if (tier == playersTier)
    return SetFillAmount(GetProgressionCalculator().GetTierCompletion(trophyPoints), true, trophyPoints);
  SetFillAmount(tier < playersTier ? FullFillAmount : EmptyFillAmount, false, 0);
}

void UIProgressionBarItemContainer::SetFillAmount(float value, bool isInProgress, int64_t trophyPoints) {
  m_CurrentTrophyPointsSlider->SetValue(value);
  m_CurrentTrophyPointsSlider->GetNode().SetActive(isInProgress);
  m_CurrentTrophyPoints->GetNode().SetActive(isInProgress);
  m_CurrentTrophyPoints->SetText(std::to_string(trophyPoints));
}

void UIProgressionBarItemContainer::Describe(Schema<UIProgressionBarItemContainer>& schema) {
  using T = UIProgressionBarItemContainer;
  schema.Fields<&T::m_ItemText, &T::m_TrophyPoints, &T::m_CurrentTrophyPointsSlider, &T::m_CurrentTrophyPoints>();
}

// Levels

void UIProgressionLevelContainerBase::Initialize(const Progression::Level& level, int64_t trophyPoints,
                                                 bool isLevelReached, bool displayUnlockContent) {
  constexpr Colour Grey{0.5f, 0.5f, 0.5f};
  m_UnlockData = &level.m_UnlockData;
  m_ItemImage->m_sprite = LoadSpriteFromResources(GetWorld(), level.m_LevelLogo);
  m_TrophyPoints->SetText(std::to_string(trophyPoints));
  if (!HasUnlock() || !displayUnlockContent) return;
  m_UnlockButton->GetNode().SetActive(true);
  m_UnlockImage->m_sprite = LoadSpriteFromResources(GetWorld(), m_UnlockData->m_UnlockThumbnail);
  m_LockIcon->SetActive(!isLevelReached);
  if (!isLevelReached) m_UnlockImage->m_tint = Grey;
}

void UIProgressionLevelContainerBase::OnDestroying() {
  if (m_UnlockButton) m_UnlockButton->m_clicked.Clear();
}

void UIProgressionLevelContainerBase::HideTierContainer() { m_TierContainer->GetNode().SetActive(false); }

RectTransform& UIProgressionLevelContainerBase::UnlockImageRect() const {
  return *RectTransform::Of(m_UnlockImage->GetNode());
}

void UIProgressionLevelContainerBase::Describe(Schema<UIProgressionLevelContainerBase>& schema) {
  using T = UIProgressionLevelContainerBase;
  schema.Fields<&T::m_TrophyPoints, &T::m_ItemImage, &T::m_UnlockImage, &T::m_UnlockButton, &T::m_LockIcon,
                &T::m_TierContainer>();
}

void UIProgressionWidgetLevelContainer::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  UnlockButton()->m_clicked.Add(Bind<&UIProgressionWidgetLevelContainer::OpenPopupProgressionWithUnlockData>(this));
}

void UIProgressionWidgetLevelContainer::ShowMoreComingSoonText() { m_MoreComingSoon->GetNode().SetActive(true); }

void UIProgressionWidgetLevelContainer::OpenPopupProgressionWithUnlockData() {
  ScreenManager::Get()->OpenScreen(ScreenType::PopupProgression, UnlockData());
}

void UIProgressionWidgetLevelContainer::Describe(Schema<UIProgressionWidgetLevelContainer>& schema) {
  schema.Fields<&UIProgressionWidgetLevelContainer::m_MoreComingSoon>();
}

void UIProgressionPopupLevelContainer::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  m_InfoButton->m_clicked.Add(Bind<&UIProgressionPopupLevelContainer::OpenHeroOverviewWithSelectedCharacter>(this));
}

void UIProgressionPopupLevelContainer::OnDestroying() {
  if (m_InfoButton) m_InfoButton->m_clicked.Clear();
  UIProgressionLevelContainerBase::OnDestroying();
}

void UIProgressionPopupLevelContainer::Initialize(const Progression::Level& level, int64_t trophyPoints,
                                                  bool isLevelReached) {
  UIProgressionLevelContainerBase::Initialize(level, trophyPoints, isLevelReached, true);
  if (!HasUnlock()) return;
  const Zanter::UnlockData& unlock = level.m_UnlockData;
  if (unlock.m_Type == Zanter::UnlockData::UnlockType::Character && unlock.m_CharacterUnlocked) {
    m_InfoButton->GetNode().SetActive(true);
    UnlockButton()->m_clicked.Add(Bind<&UIProgressionPopupLevelContainer::OpenHeroOverviewWithSelectedCharacter>(this));
  }
  if (isLevelReached) return;
  m_UnlockInformation->GetNode().SetActive(true);
  m_UnlockInformation->SetText(unlock);
}

void UIProgressionPopupLevelContainer::OpenHeroOverviewWithSelectedCharacter() {
  ScreenManager::Get()->OpenScreen(ScreenType::HeroOverview, UnlockData()->m_CharacterUnlocked->m_PawnWeaponClass);
}

void UIProgressionPopupLevelContainer::Describe(Schema<UIProgressionPopupLevelContainer>& schema) {
  using T = UIProgressionPopupLevelContainer;
  schema.Fields<&T::m_UnlockInformation, &T::m_InfoButton>();
}

void UIProgressionLevelUnlockInformation::SetText(const UnlockData& unlockData) {
  const Ref<HeroOverviewTemplate> hero = unlockData.m_HeroOverviewTemplate;
  if (unlockData.m_Type == UnlockData::UnlockType::Skin) {
    m_Title->SetText(LocalizationDB::Localize(unlockData.m_SkinNameTevraId));
    m_ClassRolePanel->SetActive(false);
    m_Description->GetNode().SetActive(true);
    m_Description->SetText(LocalizationDB::Localize(unlockData.m_SkinDescriptionTevraId));
  } else if (unlockData.m_Type == UnlockData::UnlockType::Character && hero) {
    m_Title->SetText(LocalizationDB::Localize(hero->m_HeroName));
    m_ClassRolePanel->SetActive(true);
    m_Class->SetText(LocalizationDB::Localize(hero->m_Class));
    m_Role->SetText(LocalizationDB::Localize(hero->m_Role));
  } else {
    m_Title->SetText("");
  }
}

void UIProgressionLevelUnlockInformation::Describe(Schema<UIProgressionLevelUnlockInformation>& schema) {
  using T = UIProgressionLevelUnlockInformation;
  schema.Fields<&T::m_Title, &T::m_Description, &T::m_ClassRolePanel, &T::m_Class, &T::m_Role>();
}

}  // namespace Zanter
