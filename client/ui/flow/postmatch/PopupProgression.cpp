#include "client/ui/flow/postmatch/PopupProgression.h"

#include "base/logging/Logs.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/canvas/layout/Arrangement.h"
#include "engine/canvas/text/Label.h"
#include "engine/canvas/widgets/ScrollView.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void PopupProgression::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  m_ProgressionData = PlayersProgression();
  if (!m_ProgressionData) return Logs::LogError(Logs::Cat::GAMEPLAY, "PopupProgression - Missing Progression Data");
  if (!GetProgressionCalculator().ProgressionConfiguration()) {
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
  const std::vector<Progression::Ladder>& ladders = GetProgressionCalculator().ProgressionConfiguration()->m_Ladders;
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

bool PopupProgression::IsReached(const Progression::ProgressionStep& level) const {
  return std::pair(level.m_LadderIndex, level.m_Level) <=
         std::pair(m_ProgressionData->m_CurrentLadder, m_ProgressionData->m_CurrentLevel);
}

void PopupProgression::BuildLevels(const Progression::Ladder& ladder, int32_t ladderIndex, bool isLastLadder) {
  Progression::ProgressionStep step{ladderIndex};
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
                                  Progression::ProgressionStep step, bool isLastLevel) {
  const PlayerSlot::ProgressionData& player = *m_ProgressionData;
  for (; step.m_Tier <= level.m_TiersCount; ++step.m_Tier) {
    m_CurrentTrophyPoints += level.m_RankingTrophyPointsPerTier;
    const auto tier = step.m_Tier == 1 ? element.TierContainer()
                                       : GetWorld().Instantiate(m_Tier, {.m_parent = &m_ProgressionContent->GetNode()});
    if (step == Progression::ProgressionStep{player.m_CurrentLadder, player.m_CurrentLevel, player.m_CurrentTier}) {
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
  const Rect content = m_ScrollView->m_content->PlaneRect();
  const float view = RectTransform::Of(m_ScrollView->GetNode())->PlaneRect().Size().x, free = content.Size().x - view;
  return free > 0 ? Clamp01((RectTransform::Of(element)->PlaneRect().Centre().x - content.m_min.x - view / 2) / free)
                  : 0;
}

bool PopupProgression::HasUserScrolled(float lastPosition) const {
  if (Abs(m_ScrollView->Position().x - lastPosition) > 1e-3f) return true;
  const Ref<Node>& selected = GetSelection().Get();
  return selected && selected->IsWithin(GetNode()) && selected->Find<Widget>() != FirstSelectableSelected();
}

void PopupProgression::ScrollContent(float from, float to) {
  m_scrolling.Stop();
  m_scrolling = Run(ScrollContentAnimation(from, to, 1));
}

Routine PopupProgression::ScrollContentAnimation(float from, float to, float duration) {
  for (float elapsed = 0; elapsed < duration; elapsed += GetWorld().GetTime().Delta()) {
    const float t = elapsed / duration, position = Lerp(from, to, t * t * (3 - 2 * t));
    m_ScrollView->SetPosition({position, 1});
    co_await EndOfFrame();
    if (HasUserScrolled(position)) co_return;
  }
}

void PopupProgression::Describe(Schema<PopupProgression>& schema) {
  using T = PopupProgression;
  schema
      .Fields<&T::m_ScrollView, &T::m_ProgressionContent, &T::m_LadderContent, &T::m_Ladder, &T::m_Tier, &T::m_Level>();
}

}  // namespace Zanter
