#include "client/ui/hud/modes/UiHudGameModeClassic.h"

namespace Zanter {

void UiHudGameModeClassic::Describe(Schema<UiHudGameModeClassic>& schema) {
  using T = UiHudGameModeClassic;
  schema.Fields<&T::m_scoreBarAnimator, &T::m_txtTimer, &T::m_txtBallOwnerPlayerName, &T::m_lapArrow, &T::m_lapSegments,
                &T::m_countdown, &T::m_txtCountdown, &T::m_txtScoreBlue, &T::m_txtScoreRed>();
}

void UiHudGameModeClassic::OnAwake(ZanterBehaviourRegister& rbr) {
  using T = UiHudGameModeClassic;
  rbr.Set(this);
  Listen<&T::OnGameTimerChanged>(Gameplay::GameTimerChanged);
  Listen<&T::OnCountdownChanged>(Gameplay::CountdownNewBallChanged);
  Listen<&T::OnBallActivated>(Gameplay::BallActivated);
  Listen<&T::OnAdditionalTime>(Gameplay::AdditionalTimeStarted);
  Listen<&T::OnEntranceEnd>(Gameplay::EntranceEnd);
  m_lapArrow->m_tint = Colour::White;
  for (const Ref<Image>& segment : m_lapSegments) segment->SetEnabled(false);
  m_countdown->SetActive(false);
}

void UiHudGameModeClassic::ShowPlay() {
  m_scoreBarAnimator->Set("state", 2);
  m_countdown->SetActive(false);
}

void UiHudGameModeClassic::OnBallActivated() {
  ShowPlay();
  m_scoreBarAnimator->Set("showBallOwnerInfo", 0);
}

void UiHudGameModeClassic::OnGameTimerChanged(float timer, float) {
  ShowPlay();
  ShowClock(*m_txtTimer, "<mspace=0.7em>{0:D2}:{1:D2}</mspace>", timer);
}

void UiHudGameModeClassic::OnCountdownChanged(int32_t counter) {
  m_countdown->SetActive(true);
  m_scoreBarAnimator->Set("showBallOwnerInfo", 1);
  m_txtBallOwnerPlayerName->SetText("NEW BALL");
  m_txtCountdown->SetText(counter == 0 ? "GO" : std::to_string(counter));
}

}  // namespace Zanter
