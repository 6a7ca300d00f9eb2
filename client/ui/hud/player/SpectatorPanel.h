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

  Ref<Node> m_stick;    // only visible on touch screens
  Ref<Node> m_caption;  // only visible while the spectator flies freely
  Ref<Label> m_followed;
  std::vector<Ref<Node>> m_followButtons;  // hidden while the spectator flies freely
};

}  // namespace Zanter
