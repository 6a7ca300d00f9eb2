#pragma once
#include "client/ui/flow/postmatch/ProgressionElements.h"
#include "engine/world/Routine.h"
#include "shared/ui_toolkit/localization/ComposedText.h"

namespace Engine {
class Row;
}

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

  Ref<RectTransform> m_ContentContainer;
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
  RoutineHandle m_animation;
  ComposedText m_texts;

  // Values at the time when the widget woke
  std::optional<PlayerSlot::ProgressionData> m_ProgressionData;
  Progression::ProgressionStep m_PreviousProgressionStep, m_CurrentProgressionStep;
  bool m_IsAnimated = false;
};

}  // namespace Zanter
