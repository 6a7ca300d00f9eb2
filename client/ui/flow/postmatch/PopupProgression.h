#pragma once
#include "client/ui/flow/postmatch/ProgressionElements.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "engine/world/Routine.h"

namespace Engine {
class Row;
class ScrollView;
}  // namespace Engine

namespace Zanter {

/// Shows the whole progression in one row. Scrolls to the player's tier, or to the item that `info` contains as a
/// `const UnlockData*`.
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
  /// Returns whether the player has scrolled the view since it was set to `lastPosition`, or has selected an item. It
  /// then stops scrolling automatically.
  bool HasUserScrolled(float lastPosition) const;
  void ScrollContent(float from, float to);
  Routine ScrollContentAnimation(float from, float to, float duration);

  Ref<ScrollView> m_ScrollView;
  Ref<Row> m_ProgressionContent;
  Ref<Node> m_LadderContent;
  Ref<Label> m_Ladder;
  Ref<UIProgressionBarItemContainer> m_Tier;
  Ref<UIProgressionPopupLevelContainer> m_Level;

  // Number of tiers in the last levels of all ladders. Their width is added to the label of the last ladder.
  int32_t m_TierCountToAdd = 0;
  float m_LadderSize = 0;             // width of the ladder that is being built
  int64_t m_CurrentTrophyPoints = 0;  // the bar is built up to this number
  RoutineHandle m_scrolling;
  Ref<Node> m_CurrentLevelTierElement, m_FocusedElement;
  const UnlockData* m_FocusedUnlockData = nullptr;
  const PlayerSlot::ProgressionData* m_ProgressionData = nullptr;
};

}  // namespace Zanter
