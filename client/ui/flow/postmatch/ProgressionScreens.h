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

/// The level that the player is on, and what the next one unlocks. After a match it runs from his previous trophy
/// points to the present ones, a tier at a time.
class UIProgressionWidget : public UIBehaviour {
public:
  /// Animated, it shows how he stood before the match, until the animation is played.
  void Initialize(bool isAnimated);
  void PlayProgressWidgetAnimation();

  static void Describe(Schema<UIProgressionWidget>& schema);

private:
  static constexpr float m_AnimationDuration = 1;  // seconds for each tier

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void Build(bool isAnimated);

  const std::vector<Progression::Ladder>& Ladders() const;
  const Progression::Ladder& LadderData() const { return Ladders().at(size_t(m_LadderIndex)); }
  /// The level that counts on beyond the last one.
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

  std::vector<Ref<UIProgressionBarItemContainer>> m_TierTemplates;  // the first is the current level's own
  int64_t m_CurrentTrophyPoints = 0;                                // up to which the bar is built
  Ref<UIProgressionWidgetLevelContainer> m_CurrentLevelContainer, m_NextLevelContainer;
  Ref<Label> m_LadderContainer;
  int32_t m_LadderIndex = 0;
  Running m_animation;
  ComposedText m_texts;

  // As they were when the widget woke
  std::optional<PlayerSlot::ProgressionData> m_ProgressionData;
  Progression::ProgressionStep m_PreviousProgressionStep, m_CurrentProgressionStep;
  bool m_IsAnimated = false;
};

/// The whole progression in one line. It scrolls to the player's tier, or to the `const UnlockData*` that it is given.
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
  /// The position of the scroll view that has the element in its middle.
  float PositionOf(const Node& element) const;
  /// Then the view follows the player, and scrolls no further by itself.
  bool HasSteeredAway() const;
  void ScrollContent(float from, float to);
  Routine ScrollContentAnimation(float from, float to, float duration);

  Ref<ScrollView> m_ScrollView;
  Ref<Row> m_ProgressionContent;
  Ref<Node> m_LadderContent;
  Ref<Label> m_Ladder;
  Ref<UIProgressionBarItemContainer> m_Tier;
  Ref<UIProgressionPopupLevelContainer> m_Level;

  int32_t m_TierCountToAdd = 0;       // of the ladders' last levels, which widen the last ladder's label
  float m_LadderSize = 0;             // the width of the ladder that is being built
  int64_t m_CurrentTrophyPoints = 0;  // up to which it is built
  Running m_scrolling;
  Ref<Node> m_CurrentLevelTierElement, m_FocusedElement;
  const UnlockData* m_FocusedUnlockData = nullptr;
  const PlayerSlot::ProgressionData* m_ProgressionData = nullptr;
};

/// Celebrates a new skater or skin. Its argument is the `Ref<UnlockCelebrationTemplate>`.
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
