#include "client/ui/hud/modes/UiScoreboard.h"

#include "engine/type/Schema.h"

namespace Zanter {

void UiScoreboard::Describe(Schema<UiScoreboard>& schema) {
  schema.Fields<&UiScoreboard::m_txtTimer, &UiScoreboard::m_txtScoreBlue, &UiScoreboard::m_txtScoreRed>();
}

void UiScoreboard::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  Listen<&UiScoreboard::OnGameTimerChanged>(Gameplay::GameTimerChanged);
}

void UiScoreboard::OnGameTimerChanged(float timer, float) {
  ShowClock(*m_txtTimer, "<mspace=0em>{0:D2}</mspace>:<mspace=0em>{1:D2}</mspace>", timer);
}

}  // namespace Zanter
