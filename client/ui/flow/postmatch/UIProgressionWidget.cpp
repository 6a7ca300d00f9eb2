#include "client/ui/flow/postmatch/UIProgressionWidget.h"

#include "base/events/UIEvents.h"
#include "base/logging/Logs.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/canvas/layout/Arrangement.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void UIProgressionWidget::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  if (!PlayersProgression() || !GetProgressionCalculator().ProgressionConfiguration()) return;
  m_ProgressionData = *PlayersProgression();
  m_PreviousProgressionStep = *GetProgressionCalculator().GetProgressionStep(m_ProgressionData->m_PreviousTrophyPoints);
  m_CurrentProgressionStep = *GetProgressionCalculator().GetProgressionStep(m_ProgressionData->m_CurrentTrophyPoints);
}

const std::vector<Progression::Ladder>& UIProgressionWidget::Ladders() const {
  return GetProgressionCalculator().ProgressionConfiguration()->m_Ladders;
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
  const Progression::ProgressionStep& shown = isAnimated ? m_PreviousProgressionStep : m_CurrentProgressionStep;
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
  m_CurrentTrophyPoints = std::max<int64_t>(GetProgressionCalculator().GetTrophyPoints(m_LadderIndex, level, 1), 0);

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
  const Progression::ProgressionStep goal = m_CurrentProgressionStep;
  int32_t level = m_PreviousProgressionStep.m_Level, tier = m_PreviousProgressionStep.m_Tier;
  float completion = GetProgressionCalculator().GetTierCompletion(m_ProgressionData->m_PreviousTrophyPoints);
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

  const float lastCompletion = GetProgressionCalculator().GetTierCompletion(m_ProgressionData->m_CurrentTrophyPoints);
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

}  // namespace Zanter
