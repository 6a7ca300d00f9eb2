#pragma once
#include "client/flow/screens/BaseScreen.h"
#include "client/online/progression/ProgressionCalculator.h"
#include "client/ui_toolkit/localization/LocalizationDB.h"

namespace Engine {
class Image;
class Label;
}  // namespace Engine

namespace Zanter {

/// Switches the image off when there is nothing to unlock.
void ShowUnlockIcon(Image& image, const UnlockData& unlock);

/// One tier of a bar.
class UIProgressionBarItemContainer : public UIBehaviour {
public:
  /// It reaches from `begin` to `end` trophy points.
  void Initialize(int32_t tier, int64_t begin, int64_t end);
  /// The points are written on it while they lie within it.
  void SetFillAmount(double trophyPoints);

  static void Describe(Schema<UIProgressionBarItemContainer>& schema);

private:
  Ref<Label> m_ItemText, m_TrophyPoints, m_CurrentTrophyPoints;
  Ref<Image> m_fill;
  int64_t m_begin = 0, m_end = 1;
};

/// One level as a bar: its tiers, and what the next level unlocks.
class UIProgressionLevelContainer : public UIBehaviour {
public:
  void Initialize(int32_t ladderIndex, int32_t level);
  void SetFillAmount(double trophyPoints);

  static void Describe(Schema<UIProgressionLevelContainer>& schema);

private:
  Ref<Label> m_Title;
  Ref<UIProgressionBarItemContainer> m_TierTemplate;
  Ref<Node> m_ProgressionContainer, m_LockIcon;
  Ref<Image> m_UnlockImage;
  std::vector<Ref<UIProgressionBarItemContainer>> m_tiers;
  int64_t m_end = 0;  // trophy points
};

/// The level that the player is on. After a match it runs from his previous trophy points to the present ones.
class UIProgressionWidget : public UIBehaviour {
public:
  void Initialize(bool isAnimated);
  void PlayProgressWidgetAnimation();
  void OpenPopupProgression();

  static void Describe(Schema<UIProgressionWidget>& schema);

private:
  static constexpr double AnimationDuration = 1;  // seconds for each tier

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void OnLanguageChanged(LanguageID language);
  void OnUpdate(float deltatime) override;
  void BeginTier();
  void Show();

  Ref<UIProgressionLevelContainer> m_CurrentLevelContainer;
  std::optional<Progression::ProgressionStep> m_shownLevel;
  double m_shownPoints = 0;
  int64_t m_tierGoal = 0, m_goal = 0;
  double m_speed = 0;  // points a second; 0 unless it runs
};

/// The whole progression, a level to a line.
class PopupProgression : public BaseScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;

  static void Describe(Schema<PopupProgression>& schema);

private:
  bool BackInternal() override;

  Ref<UIProgressionLevelContainer> m_Level;
  Ref<Node> m_ProgressionContent;
};

}  // namespace Zanter
