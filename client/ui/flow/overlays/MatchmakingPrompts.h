#pragma once
#include "client/ui/flow/screens/SimpleScreens.h"
#include "engine/world/Routine.h"

namespace Engine {
class Animator;
class Image;
class Label;
}  // namespace Engine

namespace Zanter {

class ZanterButton;

/// Shown while the client searches for a match. The search can be cancelled with the button or by holding the back
/// input.
class UiMatchmakingPrompt : public UIBehaviour {
public:
  /// Destroys the prompt.
  void Close();
  static void Describe(Schema<UiMatchmakingPrompt>& schema);

private:
  /// Values of the animator's parameter "MatchMakingState".
  enum class Stage { Searching, CanCancel, Cancelling };

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void RegisterEvents();
  void UnregisterEvents();
  void OnInputStarted(int);
  void OnInputCancelled(int);
  void OnInputConfirmed(int) { BtnCancel_OnClick(); }
  void BtnCancel_OnClick();
  void SetStage(Stage stage);
  Routine updateHoldButton();

  Ref<Animator> m_animator;
  Ref<Image> m_buttonCancelImage;  // shows how long the input has been held
  Ref<ZanterButton> m_btnCancel;
  float m_holdButtonDuration = 3;  // seconds
  Stage m_stage = Stage::Searching;
  Running m_holdButtonRoutine;
};

/// Asks the player to wait for a place on busy services, and counts down the minutes if the waiting time is known.
class ScreenQueueSystem : public SimpleScreen {
public:
  int32_t m_timeRemaining = 1;  // in minutes; must be set before Initialize

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  bool SelectFirstSelectable() override { return false; }
  static void Describe(Schema<ScreenQueueSystem>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void UpdateDisplayText();
  Routine UpdateTimeRemaining();

  Ref<Label> m_txtInfo;
};

}  // namespace Zanter
