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

/// A screen after a match whose button leads to the next one. There is no way back.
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

/// The winners on their podium. Its animation brings their names in one by one.
class ScreenPostMatchPodium : public PostMatchScreen {
public:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  /// The line stays hidden at first. Without fans it doesn't mention them.
  void AddNewWinnerName(const std::string& playerName, int32_t nbFans);
  void DisplayWinnerName(int32_t index);

  static void Describe(Schema<ScreenPostMatchPodium>& schema);

private:
  void GeneratePlayerPodium();

  Ref<Animator> m_animator;
  Ref<Node> m_winnerNameTemplate;  // its first child has the name, the second the fans
  Ref<Label> m_outcome;
  MultiSoundEvent m_playerEntranceOnScreen;
  std::vector<Ref<Node>> m_winnerNames;
  Ref<UiPostMatchSetupPodium> m_podiumSetup;
};

/// A reward and its trophy points.
class UIScoreDisplay : public UIBehaviour {
public:
  /// Without a line, -1, it is empty and isn't shown.
  void SetScoreDisplay(int32_t tevraId, int32_t score);

  static void Describe(Schema<UIScoreDisplay>& schema);

private:
  Ref<Label> m_ScoreDescription, m_ScoreNumber;  // either may be missing
};

/// What the match has earned, and how far that takes the player.
class ScreenPostMatchResults : public BaseScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  /// Called by its animation.
  void OnProgressionWidgetDisplayed();

  static void Describe(Schema<ScreenPostMatchResults>& schema);

private:
  bool BackInternal() override { return false; }
  void PopulateScoreDisplayList();

  Ref<UIProgressionWidget> m_ProgressionWidget;
  std::vector<Ref<UIScoreDisplay>> m_ScoreDisplayPanels;
};

/// A card that comes in with a sound, when an animation calls for it.
class UiEndMatchFansInteractions : public UIBehaviour {
public:
  void DisplayEndMatchFansInteractions();

  static void Describe(Schema<UiEndMatchFansInteractions>& schema);

private:
  Ref<Animator> m_animator;
  MultiSoundEvent m_cardAppearSoundEvent;
};

}  // namespace Zanter
