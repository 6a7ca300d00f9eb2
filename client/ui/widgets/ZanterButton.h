#pragma once
#include "client/game/audio/presets/SelectableAudio.h"
#include "engine/canvas/widgets/Widget.h"
#include "shared/input/InputActionIds.h"

namespace Engine {
class Image;
class Sprite;
struct Controller;
}  // namespace Engine

namespace Zanter {

using namespace Engine;

class ControllerGlyphs;
class PopupGenericTemplate;

/// The game's button. It plays the sounds of its preset, and also the MenuSound of its node when it is clicked. It can
/// ask for confirmation, and can be pressed by an input action, in which case it shows the gamepad button of that
/// action.
class ZanterButton : public Button, public IZanterSelectable {
public:
  static constexpr auto NoAction = InputActionIds::Action(-1);

  /// Set these three before the button starts.
  InputActionIds::Action m_inputAction = NoAction;
  bool m_listenInputAction = true;
  Ref<Image> m_controllerIcon;

  /// Sets the icon and the input action. When the player switches to another controller, the icon changes back to that
  /// of m_inputAction, but the new action stays.
  void UpdateControllerInput(Ref<Sprite> icon, InputActionIds::Action action);

  Ref<SelectableAudioPreset> GetAudioPreset() const override { return m_audioPreset; }
  static void Describe(Schema<ZanterButton>& schema);

protected:
  void WhenWoken() override;
  void WhenStarted() override;
  void WhenDestroyed() override;

private:
  void ShowConfirmationPopup();
  void Listen(InputActionIds::Action action);
  void OnInputAction(int action);
  void UpdateDisplay();
  const Controller* ActiveController() const;

  Ref<SelectableAudioPreset> m_audioPreset;
  SelectableAudioHandler m_selectableAudioHandler;

  /// If true, a click opens a popup that asks for confirmation. These events report the answer.
  bool m_needConfirmationPopup = false;
  Ref<PopupGenericTemplate> m_popupTemplate;
  Event<bool> m_onPopupClosed;
  Event<> m_onPopupActionPressed;

  Ref<ControllerGlyphs> m_controllerGlyphs;
  InputActionIds::Action m_listenedAction = NoAction;
};

}  // namespace Zanter
