#pragma once
#include "client/flow/screens/BaseScreen.h"

namespace Engine {
class Image;
class Label;
}  // namespace Engine

namespace Zanter {
class UIProgressionWidget;

/// One of the screens that follow a match. There is only the way on.
class PostMatchScreen : public BaseScreen {
public:
  void BtnContinue_OnClick();

  static void Describe(Schema<PostMatchScreen>& schema);

private:
  bool BackInternal() override { return false; }
};

/// The winners on their podium. Their names appear one by one.
class ScreenPostMatchPodium : public PostMatchScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  void DisplayWinnerName(size_t index);

  static void Describe(Schema<ScreenPostMatchPodium>& schema);

private:
  void GeneratePlayerPodium();

  Ref<Label> m_outcome;
  std::vector<Ref<Label>> m_winnerNames;  // one for each place, on a plate that is switched off
  float m_secondsPerName = 0.4f;
};

/// A reward and its trophy points.
class UIScoreDisplay : public UIBehaviour {
public:
  void SetScoreDisplay(int32_t tevraId, int32_t score);

  static void Describe(Schema<UIScoreDisplay>& schema);

private:
  Ref<Label> m_ScoreDescription, m_ScoreNumber;
};

/// What the match has earned, and how far that takes the player.
class ScreenPostMatchResults : public PostMatchScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  void OnTransitionComplete(bool isTransitionIn) override;

  static void Describe(Schema<ScreenPostMatchResults>& schema);

private:
  void PopulateScoreDisplayList();

  Ref<UIProgressionWidget> m_ProgressionWidget;
  Ref<UIScoreDisplay> m_ScoreDisplayTemplate;
  Ref<Node> m_ScoreDisplayContainer;
};

/// Celebrates a new skater or skin. Its argument is a `const UnlockData*` that has a celebration.
class ScreenGenericUnlockReward : public PostMatchScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;

  static void Describe(Schema<ScreenGenericUnlockReward>& schema);

private:
  Ref<Label> m_UnlockName, m_UnlockDescription;
  Ref<Image> m_UnlockArchetypeIcon;
};

}  // namespace Zanter
