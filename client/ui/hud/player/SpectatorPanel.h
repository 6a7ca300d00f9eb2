#pragma once
#include "client/ui/hud/root/UIHUDWidget.h"

namespace Zanter {

/// A spectator's controls, and the name of the player whom the view follows.
class SpectatorPanel : public UIHUDWidget {
public:
  static void Describe(Schema<SpectatorPanel>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, HudPriority); }
  void OnUpdate(float deltatime) override;
  void ShowFollowed(const PawnProto* player);

  Ref<Node> m_stick;  // only visible for those who use a touch screen
  Ref<Node> m_caption;
  Ref<Label> m_followed;
  std::vector<Ref<Node>> m_followButtons;  // of no use while the spectator flies freely
};

}  // namespace Zanter
