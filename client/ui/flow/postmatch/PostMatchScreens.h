#pragma once
#include "client/game/audio/presets/SoundSets.h"
#include "client/ui/flow/screens/BaseScreen.h"

namespace Engine {
class Animator;
class Label;
}  // namespace Engine

namespace Zanter {
class UiPostMatchSetupPodium;
class UIProgressionWidget;
class ZanterButton;

/// Base class of the screens after a match. A button opens the next screen; the player can't go back.
class PostMatchScreen : public BaseScreen {
public:
  Ref<ZanterButton> ButtonContinue() const { return m_btnContinue; }
  virtual void BtnContinue_OnClick();

  static void Describe(Schema<PostMatchScreen>& schema);

protected:
  void RegisterEvents() override;
  void UnregisterEvents() override;

private:
  bool BackInternal() override { return false; }

  Ref<ZanterButton> m_btnContinue;
};

/// Shows the winners on a podium. An animation adds their names one after the other.
class ScreenPostMatchPodium : public PostMatchScreen {
public:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  /// The new line is hidden at first. The fans aren't mentioned if `nbFans` is 0.
  void AddNewWinnerName(const std::string& playerName, int32_t nbFans);
  void DisplayWinnerName(int32_t index);

  static void Describe(Schema<ScreenPostMatchPodium>& schema);

private:
  void ShowOutcome(int32_t outcome);
  void GeneratePlayerPodium();

  Ref<Animator> m_animator;
  Ref<Node> m_winnerNameTemplate;  // its first child shows the name, its second child the fans
  Ref<Label> m_title, m_subtitle;
  MultiSoundEvent m_playerEntranceOnScreen;
  std::vector<Ref<Node>> m_winnerNames;
  Ref<UiPostMatchSetupPodium> m_podiumSetup;
};

/// Shows a reward and the trophy points it is worth.
class UIScoreDisplay : public UIBehaviour {
public:
  /// If `tevraId` is -1, the display is empty and hidden.
  void SetScoreDisplay(int32_t tevraId, int32_t score);

  static void Describe(Schema<UIScoreDisplay>& schema);

private:
  Ref<Label> m_ScoreDescription, m_ScoreNumber;  // either may be null
};

/// Shows the rewards of the match and the player's new progress.
class ScreenPostMatchResults : public BaseScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  /// Called by the screen's animation.
  void OnProgressionWidgetDisplayed();

  static void Describe(Schema<ScreenPostMatchResults>& schema);

private:
  bool BackInternal() override { return false; }
  void PopulateScoreDisplayList();

  Ref<UIProgressionWidget> m_ProgressionWidget;
  std::vector<Ref<UIScoreDisplay>> m_ScoreDisplayPanels;
};

/// Card that an animation shows, with a sound.
class UiEndMatchFansInteractions : public UIBehaviour {
public:
  void DisplayEndMatchFansInteractions();

  static void Describe(Schema<UiEndMatchFansInteractions>& schema);

private:
  Ref<Animator> m_animator;
  MultiSoundEvent m_cardAppearSoundEvent;
};

}  // namespace Zanter
