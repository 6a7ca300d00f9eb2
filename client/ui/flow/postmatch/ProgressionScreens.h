#pragma once
#include "client/ui/flow/postmatch/ProgressionElements.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "engine/world/Routine.h"
#include "shared/ui_toolkit/localization/ComposedText.h"

namespace Engine {
class Row;
class ScrollView;
}  // namespace Engine

namespace Zanter {

/// Shows the player's current level and what the next one unlocks. After a match it animates from the previous trophy
/// points to the current ones, tier by tier.
class UIProgressionWidget : public UIBehaviour {
public:
  /// If `isAnimated` is true, shows the progress before the match until the animation is played.
  void Initialize(bool isAnimated);
  void PlayProgressWidgetAnimation();

  static void Describe(Schema<UIProgressionWidget>& schema);

private:
  static constexpr float m_AnimationDuration = 1;  // seconds per tier

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void Build(bool isAnimated);

  const std::vector<Progression::Ladder>& Ladders() const;
  const Progression::Ladder& LadderData() const { return Ladders().at(size_t(m_LadderIndex)); }
  /// Returns whether this is the endless level after the last regular one.
  bool IsEndOfProgression(int32_t ladderIndex, int32_t level) const;
  void BuildLadderBar(int32_t level);
  void BuildProgressionBar(int32_t level);
  void BuildTiers(int32_t level, bool isMax);
  const Progression::Level& LevelAfter(int32_t level) const;
  void ResizeProgressionBar();
  void ResetLadderBar();
  void ResetProgressionBar();

  Routine AnimateProgressBar();
  Routine AnimateTier(int32_t tierIdx, float startingCompletion, float endingCompletion, bool isCurrentTier);

  Ref<Rect> m_ContentContainer;
  Ref<Row> m_ProgressionContainer;
  Ref<Node> m_LadderLayoutGroup;
  Ref<UIProgressionBarItemContainer> m_TierTemplate;
  Ref<UIProgressionWidgetLevelContainer> m_LevelTemplate;
  Ref<Label> m_LadderTemplate;

  // The first one belongs to the element of the current level.
  std::vector<Ref<UIProgressionBarItemContainer>> m_TierTemplates;
  int64_t m_CurrentTrophyPoints = 0;  // the bar is built up to this number
  Ref<UIProgressionWidgetLevelContainer> m_CurrentLevelContainer, m_NextLevelContainer;
  Ref<Label> m_LadderContainer;
  int32_t m_LadderIndex = 0;
  Running m_animation;
  ComposedText m_texts;

  // Values at the time when the widget woke
  std::optional<PlayerSlot::ProgressionData> m_ProgressionData;
  Progression::ProgressionStep m_PreviousProgressionStep, m_CurrentProgressionStep;
  bool m_IsAnimated = false;
};

/// Shows the whole progression in one row. Scrolls to the player's tier, or to the `const UnlockData*` given as its
/// argument.
class PopupProgression : public BaseScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  void OnOpen() override;

  static void Describe(Schema<PopupProgression>& schema);

private:
  bool BackInternal() override;
  void ChooseFirstSelectable();
  void BuildLadders();
  void BuildLevels(const Progression::Ladder& ladder, int32_t ladderIndex, bool isLastLadder);
  void BuildTiers(const Progression::Level& level, const UIProgressionPopupLevelContainer& element,
                  Progression::ProgressionStep step, bool isLastLevel);
  bool IsReached(const Progression::ProgressionStep& level) const;
  void MarkAsCurrent(Node& element);
  void ScrollToElement(Ref<Node> element);
  /// Returns the scroll position at which the element is in the centre of the view.
  float PositionOf(const Node& element) const;
  /// Returns whether the player has scrolled the view. It then stops scrolling automatically.
  bool HasSteeredAway() const;
  void ScrollContent(float from, float to);
  Routine ScrollContentAnimation(float from, float to, float duration);

  Ref<ScrollView> m_ScrollView;
  Ref<Row> m_ProgressionContent;
  Ref<Node> m_LadderContent;
  Ref<Label> m_Ladder;
  Ref<UIProgressionBarItemContainer> m_Tier;
  Ref<UIProgressionPopupLevelContainer> m_Level;

  // Tiers of the last levels of the ladders, which widen the label of the last ladder.
  int32_t m_TierCountToAdd = 0;
  float m_LadderSize = 0;             // width of the ladder that is being built
  int64_t m_CurrentTrophyPoints = 0;  // the bar is built up to this number
  Running m_scrolling;
  Ref<Node> m_CurrentLevelTierElement, m_FocusedElement;
  const UnlockData* m_FocusedUnlockData = nullptr;
  const PlayerSlot::ProgressionData* m_ProgressionData = nullptr;
};

/// Celebrates a newly unlocked skater or skin. Its argument is a `Ref<UnlockCelebrationTemplate>`.
class ScreenGenericUnlockReward : public BaseScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;

  static void Describe(Schema<ScreenGenericUnlockReward>& schema);

private:
  bool BackInternal() override { return false; }
  void InitializeTexts();
  void InitializeSprites();

  Ref<Image> m_UnlockPortrait, m_UnlockArchetypeIcon;
  Ref<Label> m_UnlockName, m_UnlockDescription, m_CallToAction;
  Ref<UnlockCelebrationTemplate> m_UnlockCelebrationData;
};

}  // namespace Zanter
