#pragma once
#include "client/ui/hud/modes/GameModePanels.h"
#include "engine/canvas/widgets/Widget.h"

namespace Zanter {

/// Panel for watching a replay. Either its template calls the handlers, or the code that creates it calls
/// RegisterEvents.
class UiHudGameModeDrone : public UiHudGameModeBase {
public:
  void RegisterEvents();
  void UnregisterEvents();
  void BtnRewind_OnClick();
  void BtnPlay_OnClick();
  void BtnPause_OnClick();
  static void Describe(Schema<UiHudGameModeDrone>& schema);

private:
  Ref<Button> m_btnRewind, m_btnPlay, m_btnPause;
};

}  // namespace Zanter
