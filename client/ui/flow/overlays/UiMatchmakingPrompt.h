#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/world/Routine.h"

namespace Engine {
class Animator;
class Image;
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
  // The back input was pressed, released early or held long enough. The parameter is the id of the action.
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
  RoutineHandle m_holdButtonRoutine;
};

}  // namespace Zanter
