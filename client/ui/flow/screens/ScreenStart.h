#pragma once
#include "client/game/audio/presets/AudioPreset.h"
#include "client/ui/flow/screens/SimpleScreens.h"

namespace Engine {
class Label;
struct InputEvent;
}  // namespace Engine

namespace Zanter {

class ZanterButton;

/// The "Press start" screen. `info` is a CompletionCallback, which is called when the player presses Start and must
/// close the screen. Start does nothing during maintenance of the services.
class ScreenStart : public SimpleScreen {
public:
  using CompletionCallback = Callback<void()>;

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  bool SelectFirstSelectable() override { return false; }
  Ref<ZanterButton> BtnStart() const { return m_btnStart; }
  static void Describe(Schema<ScreenStart>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void RegisterEvents() override;
  void UnregisterEvents() override;
  void OnInputUISubmit(int) { TryExitTheScreen(); }
  void OnKey(const InputEvent& event);
  void OnMaintenanceEndedEvent() { ShowMaintenance(false); }
  void ShowMaintenance(bool isInMaintenance);
  void TryExitTheScreen();

  CompletionCallback onCompleteCallback;
  bool m_isInMaintenanceMode = false;
  bool m_spaceWentDown = false;  // whether the space key was pressed in this frame
  Ref<Label> m_ctaTXT;
  Ref<ZanterButton> m_btnStart;
  MultiSoundEvent m_startButtonPressed;
};

}  // namespace Zanter
