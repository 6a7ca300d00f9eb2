#pragma once
#include "client/ui/flow/screens/Panels.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/world/Routine.h"

namespace Engine {
class Group;
}

namespace Zanter {

/// Two buttons that open the play menu. They are disabled while the menu flow doesn't allow that.
class UIPanelMainMenuPlayActions : public UIPanelBase {
public:
  Ref<ZanterButton> PlayBtn() const { return m_playBtn; }
  static void Describe(Schema<UIPanelMainMenuPlayActions>& schema);

private:
  void OnPanelAwaked(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000); }
  void OnDestroyingPanel() override {}
  void RegisterEvents() override;
  void OnUpdate(float deltatime) override;
  void PlayModeBtn_OnClick();
  void PlayBtn_OnClick() { PlayModeBtn_OnClick(); }

  Ref<Group> m_canvaGroup;
  Ref<ZanterButton> m_playModeBtn, m_playBtn;
};

}  // namespace Zanter
