#pragma once
#include "client/ui/flow/options/GameInputBlock.h"
#include "client/ui/flow/options/ScreenOptions.h"

namespace Zanter {

/// All options in a popup with tabs. It is also the menu during a match, with a button to leave the match. The match
/// continues behind the popup, but the skater takes no input. `info` is the number of the input player.
class PopupControls : public TabbedOptions {
public:
  static constexpr int32_t LocalInputPlayer = 0;  // all devices belong to this player

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  void OnDestroying() override;
  void EnableGameInput(bool enable);

  void BtnLeaveGame_OnClick();
  void OnLeaveGame(bool leave);
  /// Saves all options and key bindings, and closes the popup.
  void BtnSave_OnClick();
  void OnDiscardPopupClose(bool discard);
  // Handlers of input actions
  void OnInputMenuY(int) { BtnLeaveGame_OnClick(); }
  void OnInputUISave(int) { BtnSave_OnClick(); }

  static void Describe(Schema<PopupControls>& schema);

private:
  void RegisterEvents() override;
  bool BackInternal() override;

  Ref<ZanterButton> m_btnQuit;
  Ref<Node> m_matchOnly;  // hidden outside matches
  int32_t m_inputPlayerId = LocalInputPlayer;
  GameInputBlock m_inputBlock;
  bool m_popupIsOpen = false;  // whether the player is being asked if they want to leave the match
};

}  // namespace Zanter
