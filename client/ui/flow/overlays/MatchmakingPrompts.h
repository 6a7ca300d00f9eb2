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

/// Tells that a match is being searched. Its button cancels the search, and so does holding the back input.
class UiMatchmakingPrompt : public UIBehaviour {
public:
  /// Destroys it.
  void Close();
  static void Describe(Schema<UiMatchmakingPrompt>& schema);

private:
  /// The animator's "MatchMakingState".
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
  Ref<Image> m_buttonCancelImage;  // fills while the input is held
  Ref<ZanterButton> m_btnCancel;
  float m_holdButtonDuration = 3;  // seconds
  Stage m_stage = Stage::Searching;
  Running m_holdButtonRoutine;
};

/// Asks the player to wait for a place on crowded services, and counts the minutes down if it was told some.
class ScreenQueueSystem : public SimpleScreen {
public:
  int32_t m_timeRemaining = 1;  // minutes; set it before Initialize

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
