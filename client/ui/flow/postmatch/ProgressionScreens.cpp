#include "client/ui/flow/postmatch/ProgressionScreens.h"

#include "base/events/UIEvents.h"
#include "base/logging/Logs.h"
#include "client/game/match/ending/PlayerStatsTracker.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/manager/UIManager.h"
#include "client/ui/flow/models/ProgressionDataManager.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/core/Rect.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/layout/Arrangement.h"
#include "engine/canvas/text/Label.h"
#include "engine/canvas/widgets/ScrollView.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

using Progression::ProgressionStep;

const Progression::ProgressionCalculator& Calculator() {
  return Main::Instance->PlayerStatsTracker().ProgressionCalculator();
}

/// Returns null if the player isn't signed in.
const PlayerSlot::ProgressionData* PlayersProgression() {
  PlayerSlotModule* slots = OnlineManager::Current() ? OnlineManager::Current()->PlayerSlotModule() : nullptr;
  return slots ? &slots->Progression() : nullptr;
}

std::string LabelOfLadder(const Progression::Ladder& ladder) {
  constexpr int32_t LadderLine = 376;
  return LocalizationDB::LocalizeFormat(LadderLine, LocalizationDB::Localize(ladder.m_Id));
}

float& ElementWidth(const Component& element) { return element.GetNode().Find<Rect>()->m_size.x; }

}  // namespace

// UIProgressionWidget

void UIProgressionWidget::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  if (!PlayersProgression() || !Calculator().ProgressionConfiguration()) return;
  m_ProgressionData = *PlayersProgression();
  m_PreviousProgressionStep = *Calculator().GetProgressionStep(m_ProgressionData->m_PreviousTrophyPoints);
  m_CurrentProgressionStep = *Calculator().GetProgressionStep(m_ProgressionData->m_CurrentTrophyPoints);
}

const std::vector<Progression::Ladder>& UIProgressionWidget::Ladders() const {
  return Calculator().ProgressionConfiguration()->m_Ladders;
}

bool UIProgressionWidget::IsEndOfProgression(int32_t ladderIndex, int32_t level) const {
  return size_t(ladderIndex) == Ladders().size() - 1 && size_t(level) > Ladders().back().m_Levels.size();
}

void UIProgressionWidget::Initialize(bool isAnimated) {
  if (!m_ProgressionData) {
    return Logs::LogError(Logs::Cat::UI, "UIProgressionWidget - ProgressionData or ProgressionConfiguration was NULL");
  }
  // If the language changes, the bar is built again without the animation.
  m_texts.Compose(Bind(this, [this, isAnimated]() mutable { Build(std::exchange(isAnimated, false)); }));
}

void UIProgressionWidget::Build(bool isAnimated) {
  ResetLadderBar();
  ResetProgressionBar();
  m_IsAnimated = isAnimated;
  const ProgressionStep& shown = isAnimated ? m_PreviousProgressionStep : m_CurrentProgressionStep;
  m_LadderIndex = shown.m_LadderIndex;
  BuildLadderBar(shown.m_Level);
  BuildProgressionBar(shown.m_Level);
}

/// The last level of a ladder leads to the next ladder, so its bar has the label of that ladder.
void UIProgressionWidget::BuildLadderBar(int32_t level) {
  const bool leadsOn = size_t(level) == LadderData().m_Levels.size() && size_t(m_LadderIndex) + 1 < Ladders().size();
  m_LadderContainer = GetWorld().Instantiate(m_LadderTemplate, {.m_parent = m_LadderLayoutGroup});
  m_LadderContainer->SetText(LabelOfLadder(Ladders()[size_t(m_LadderIndex + leadsOn)]));
}

void UIProgressionWidget::BuildProgressionBar(int32_t level) {
  const bool isMax = IsEndOfProgression(m_LadderIndex, level);
  // The last level only marks the end of the progression and has no tiers.
  if (isMax) level = std::max(int32_t(LadderData().m_Levels.size()) - 1, 1);
  const Ref<Node> row = &m_ProgressionContainer->GetNode();
  m_CurrentTrophyPoints = std::max<int64_t>(Calculator().GetTrophyPoints(m_LadderIndex, level, 1), 0);

  m_CurrentLevelContainer = GetWorld().Instantiate(m_LevelTemplate, {.m_parent = row});
  m_CurrentLevelContainer->Initialize(LadderData().m_Levels.at(size_t(level - 1)), m_CurrentTrophyPoints, false, false);
  BuildTiers(level, isMax);
  m_NextLevelContainer = GetWorld().Instantiate(m_LevelTemplate, {.m_parent = row});
  m_NextLevelContainer->Initialize(LevelAfter(level), m_CurrentTrophyPoints, isMax, true);
  m_NextLevelContainer->HideTierContainer();
  ResizeProgressionBar();
}

void UIProgressionWidget::BuildTiers(int32_t level, bool isMax) {
  const Progression::Level& data = LadderData().m_Levels[size_t(level - 1)];
  for (int32_t tier = 1; tier <= data.m_TiersCount; ++tier) {
    m_CurrentTrophyPoints += data.m_RankingTrophyPointsPerTier;
    const auto element = tier == 1
                             ? m_CurrentLevelContainer->TierContainer()
                             : GetWorld().Instantiate(m_TierTemplate, {.m_parent = &m_ProgressionContainer->GetNode()});
    element->Initialize(tier, m_CurrentTrophyPoints, tier == data.m_TiersCount);
    element->InitializeFillAmount(*m_ProgressionData, {m_LadderIndex, level, tier}, true, m_IsAnimated && !isMax);
    m_TierTemplates.push_back(element);
  }
}

const Progression::Level& UIProgressionWidget::LevelAfter(int32_t level) const {
  const std::vector<Progression::Level>& levels = LadderData().m_Levels;
  if (size_t(level) < levels.size()) return levels[size_t(level)];
  const size_t nextLadder = size_t(m_LadderIndex) + 1;
  return nextLadder < Ladders().size() ? Ladders()[nextLadder].m_Levels.front() : levels.back();
}

/// The tiers share the width that the unlocked item leaves. A quarter of the item's width lies in the padding.
void UIProgressionWidget::ResizeProgressionBar() {
  const float unlock = m_NextLevelContainer->HasUnlock() ? m_NextLevelContainer->UnlockImageRect().m_size.x : 0;
  const Vec4 padding = m_ProgressionContainer->m_padding;
  const float allTiers = m_ContentContainer->m_size.x - (unlock * 0.75f + padding.x + padding.z);
  for (const auto& tier : m_TierTemplates) ElementWidth(*tier) = allTiers / float(m_TierTemplates.size());
  ElementWidth(*m_CurrentLevelContainer) = ElementWidth(*m_CurrentLevelContainer->TierContainer());
  ElementWidth(*m_NextLevelContainer) = unlock;
  ElementWidth(*m_LadderContainer) = allTiers;
}

void UIProgressionWidget::ResetLadderBar() {
  if (m_LadderContainer) DestroyNow(m_LadderContainer->GetNode());
}

void UIProgressionWidget::ResetProgressionBar() {
  const Node& row = m_ProgressionContainer->GetNode();
  while (!row.Children().empty()) DestroyNow(*row.Children().back());
  m_TierTemplates.clear();
}

void UIProgressionWidget::PlayProgressWidgetAnimation() {
  if (m_animation) return Logs::LogWarning(Logs::Cat::UI, "Progress bar animation is already running.");
  if (m_ProgressionData) m_animation = Run(AnimateProgressBar());
}

Routine UIProgressionWidget::AnimateProgressBar() {
  const ProgressionStep goal = m_CurrentProgressionStep;
  int32_t level = m_PreviousProgressionStep.m_Level, tier = m_PreviousProgressionStep.m_Tier;
  float completion = Calculator().GetTierCompletion(m_ProgressionData->m_PreviousTrophyPoints);
  const bool endsProgression = IsEndOfProgression(goal.m_LadderIndex, goal.m_Level);

  while (m_LadderIndex < goal.m_LadderIndex || level < goal.m_Level) {
    for (; size_t(tier) <= m_TierTemplates.size(); ++tier) {
      Routine filling = AnimateTier(tier - 1, std::exchange(completion, 0), 1, false);
      co_await filling;
    }
    if (endsProgression) co_return;
    const bool changesLadder = m_LadderIndex < goal.m_LadderIndex;
    m_LadderIndex = goal.m_LadderIndex;
    level = changesLadder ? 1 : level + 1;
    tier = 1;
    ResetProgressionBar();
    BuildProgressionBar(level);
  }
  if (endsProgression || (level > goal.m_Level && tier != goal.m_Tier)) co_return;

  const float lastCompletion = Calculator().GetTierCompletion(m_ProgressionData->m_CurrentTrophyPoints);
  for (; tier <= goal.m_Tier; ++tier) {
    const bool isCurrent = tier == goal.m_Tier;
    Routine filling = AnimateTier(tier - 1, std::exchange(completion, 0), isCurrent ? lastCompletion : 1, isCurrent);
    co_await filling;
  }
}

Routine UIProgressionWidget::AnimateTier(int32_t tierIdx, float startingCompletion, float endingCompletion,
                                         bool isCurrentTier) {
  // The number of tiers may change during the animation, because a change of the language builds the bar again.
  const auto show = [&](float fill, bool isInProgress) {
    if (size_t(tierIdx) >= m_TierTemplates.size()) return;
    m_TierTemplates[size_t(tierIdx)]->SetFillAmount(fill, isInProgress, m_ProgressionData->m_CurrentTrophyPoints);
  };
  const bool isVisible = endingCompletion > startingCompletion;
  if (isVisible) EventsContainer::UI::FireProgressionAnimationStart();
  for (float seconds = 0; seconds < m_AnimationDuration; seconds += GetWorld().GetTime().Delta()) {
    show(Lerp(startingCompletion, endingCompletion, seconds / m_AnimationDuration), true);
    co_await NextFrame();
  }
  show(endingCompletion, isCurrentTier);
  if (isVisible) EventsContainer::UI::FireProgressionAnimationFinished();
}

void UIProgressionWidget::Describe(Schema<UIProgressionWidget>& schema) {
  using T = UIProgressionWidget;
  schema.Fields<&T::m_ContentContainer, &T::m_ProgressionContainer, &T::m_LadderLayoutGroup, &T::m_TierTemplate,
                &T::m_LevelTemplate, &T::m_LadderTemplate>();
}

// PopupProgression

void PopupProgression::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  m_ProgressionData = PlayersProgression();
  if (!m_ProgressionData) return Logs::LogError(Logs::Cat::GAMEPLAY, "PopupProgression - Missing Progression Data");
  if (!Calculator().ProgressionConfiguration()) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "PopupProgression - Missing Progression Configuration");
  }
  if (const auto* unlock = std::any_cast<const UnlockData*>(&info)) m_FocusedUnlockData = *unlock;
  BuildLadders();
  ChooseFirstSelectable();
}

/// Keys and pads start at the first unlocked item at or after the focused element.
void PopupProgression::ChooseFirstSelectable() {
  bool isFocusReached = false;
  for (const auto& element : m_ProgressionContent->GetNode().Children()) {
    const auto level = element->Find<UIProgressionPopupLevelContainer>();
    isFocusReached |= m_FocusedElement && m_FocusedElement->IsWithin(*element);
    if (!level || !level->HasUnlock()) continue;
    SetFirstSelectableSelected(level->UnlockButton());
    if (isFocusReached) return;
  }
}

void PopupProgression::OnOpen() {
  ScrollToElement(m_FocusedElement);
  BaseScreen::OnOpen();
}

bool PopupProgression::BackInternal() {
  Close();
  return true;
}

void PopupProgression::BuildLadders() {
  const std::vector<Progression::Ladder>& ladders = Calculator().ProgressionConfiguration()->m_Ladders;
  for (size_t i = 0; i < ladders.size(); ++i) {
    const bool isLastLadder = i + 1 == ladders.size();
    const Ref<Label> label = GetWorld().Instantiate(m_Ladder, {.m_parent = m_LadderContent});
    label->SetText(LabelOfLadder(ladders[i]));
    BuildLevels(ladders[i], int32_t(i), isLastLadder);
    if (isLastLadder) {
      m_LadderSize += (ElementWidth(*m_Tier) + m_ProgressionContent->m_spacing) * float(m_TierCountToAdd);
    }
    ElementWidth(*label) = std::exchange(m_LadderSize, 0);
  }
}

bool PopupProgression::IsReached(const ProgressionStep& level) const {
  return std::pair(level.m_LadderIndex, level.m_Level) <=
         std::pair(m_ProgressionData->m_CurrentLadder, m_ProgressionData->m_CurrentLevel);
}

void PopupProgression::BuildLevels(const Progression::Ladder& ladder, int32_t ladderIndex, bool isLastLadder) {
  ProgressionStep step{ladderIndex};
  for (const Progression::Level& level : ladder.m_Levels) {
    const bool isLastLevel = &level == &ladder.m_Levels.back();
    const auto element = GetWorld().Instantiate(m_Level, {.m_parent = &m_ProgressionContent->GetNode()});
    element->Initialize(level, m_CurrentTrophyPoints, IsReached(step));
    if (&level.m_UnlockData == m_FocusedUnlockData) m_FocusedElement = &element->GetNode();
    BuildTiers(level, *element, step, isLastLevel);
    if (isLastLevel && isLastLadder) {
      element->HideTierContainer();
      ElementWidth(*element) = 0;
      if (!m_CurrentLevelTierElement) MarkAsCurrent(element->GetNode());  // the player has passed all tiers
    }
    ++step.m_Level;
  }
}

void PopupProgression::BuildTiers(const Progression::Level& level, const UIProgressionPopupLevelContainer& element,
                                  ProgressionStep step, bool isLastLevel) {
  const PlayerSlot::ProgressionData& player = *m_ProgressionData;
  for (; step.m_Tier <= level.m_TiersCount; ++step.m_Tier) {
    m_CurrentTrophyPoints += level.m_RankingTrophyPointsPerTier;
    const auto tier = step.m_Tier == 1 ? element.TierContainer()
                                       : GetWorld().Instantiate(m_Tier, {.m_parent = &m_ProgressionContent->GetNode()});
    if (step == ProgressionStep{player.m_CurrentLadder, player.m_CurrentLevel, player.m_CurrentTier}) {
      MarkAsCurrent(tier->GetNode());
    }
    tier->Initialize(step.m_Tier, m_CurrentTrophyPoints, step.m_Tier == level.m_TiersCount);
    tier->InitializeFillAmount(player, step, IsReached(step), false);
    if (isLastLevel) {
      ++m_TierCountToAdd;
    } else {
      m_LadderSize += ElementWidth(*tier) + m_ProgressionContent->m_spacing;
    }
  }
}

void PopupProgression::MarkAsCurrent(Node& element) {
  m_CurrentLevelTierElement = &element;
  if (!m_FocusedUnlockData) m_FocusedElement = &element;
}

void PopupProgression::ScrollToElement(Ref<Node> element) {
  if (!element) return Logs::LogError(Logs::Cat::UI, "PopupProgression - Scroll to element failed, element was NULL");
  Canvases::Of(GetWorld()).Layout();
  ScrollContent(PositionOf(*m_CurrentLevelTierElement), PositionOf(*element));
}

float PopupProgression::PositionOf(const Node& element) const {
  const Area content = m_ScrollView->m_content->OnPlane();
  const float view = Rect::Of(m_ScrollView->GetNode())->OnPlane().Size().x, free = content.Size().x - view;
  return free > 0 ? Clamp01((Rect::Of(element)->OnPlane().Centre().x - content.m_min.x - view / 2) / free) : 0;
}

bool PopupProgression::HasSteeredAway() const {
  const Ref<Node>& selected = GetSelection().Get();
  return selected && selected->IsWithin(GetNode()) && selected->Find<Widget>() != FirstSelectableSelected();
}

void PopupProgression::ScrollContent(float from, float to) {
  m_scrolling.Stop();
  m_scrolling = Run(ScrollContentAnimation(from, to, 1));
}

Routine PopupProgression::ScrollContentAnimation(float from, float to, float duration) {
  for (float elapsed = 0; elapsed < duration && !HasSteeredAway(); elapsed += GetWorld().GetTime().Delta()) {
    const float t = elapsed / duration;
    m_ScrollView->SetPosition({Lerp(from, to, t * t * (3 - 2 * t)), 1});
    co_await EndOfFrame();
  }
}

void PopupProgression::Describe(Schema<PopupProgression>& schema) {
  using T = PopupProgression;
  schema
      .Fields<&T::m_ScrollView, &T::m_ProgressionContent, &T::m_LadderContent, &T::m_Ladder, &T::m_Tier, &T::m_Level>();
}

// ScreenGenericUnlockReward

void ScreenGenericUnlockReward::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  if (!info.has_value()) return;
  m_UnlockCelebrationData = std::any_cast<Ref<UnlockCelebrationTemplate>>(info);
  InitializeTexts();
  InitializeSprites();
}

void ScreenGenericUnlockReward::InitializeTexts() {
  constexpr int32_t PlayNowLine = 629, WearItNowLine = 558;
  m_UnlockName->SetText(LocalizationDB::Localize(m_UnlockCelebrationData->m_Title));
  m_UnlockDescription->SetText(LocalizationDB::Localize(m_UnlockCelebrationData->m_Description));
  const UnlockData* unlock = UIManager::Get().ProgressionDataManager()->CurrentUnlock();
  if (!unlock) return Logs::LogError(Logs::Cat::UI, "No unlock data specified ");
  const bool isCharacter = unlock->m_Type == UnlockData::UnlockType::Character;
  m_CallToAction->SetText(LocalizationDB::Localize(isCharacter ? PlayNowLine : WearItNowLine));
}

void ScreenGenericUnlockReward::InitializeSprites() {
  m_UnlockPortrait->m_sprite = LoadSpriteFromResources(GetWorld(), m_UnlockCelebrationData->m_UnlockArtwork);
  m_UnlockArchetypeIcon->m_sprite = LoadSpriteFromResources(GetWorld(), m_UnlockCelebrationData->m_ArchetypeIconImage);
}

void ScreenGenericUnlockReward::Describe(Schema<ScreenGenericUnlockReward>& schema) {
  using T = ScreenGenericUnlockReward;
  schema.Fields<&T::m_UnlockPortrait, &T::m_UnlockName, &T::m_UnlockDescription, &T::m_UnlockArchetypeIcon,
                &T::m_CallToAction>();
}

}  // namespace Zanter
