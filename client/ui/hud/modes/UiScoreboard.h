#pragma once
#include "client/ui/hud/root/UIHUDWidget.h"

namespace Zanter {

/// Clock on a scoreboard in the arena.
class UiScoreboard : public UIHUDWidget {
public:
  /// Does nothing: this board doesn't count goals.
  void OnGoalScored(PlayerBHV* /*scorer*/, int32_t /*points*/) {}
  static void Describe(Schema<UiScoreboard>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnGameTimerChanged(float timer, float previousTimer);

  Ref<Label> m_txtTimer, m_txtScoreBlue, m_txtScoreRed;
};

}  // namespace Zanter
