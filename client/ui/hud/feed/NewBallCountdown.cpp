#include "client/ui/hud/feed/NewBallCountdown.h"

#include "engine/type/Schema.h"

namespace Zanter {

void NewBallCountdown::Describe(Schema<NewBallCountdown>& schema) {
  using T = NewBallCountdown;
  schema.Fields<&T::m_finalWord, &T::m_animator, &T::m_ballCountdownText>();
}

void NewBallCountdown::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  m_defaultColor = std::exchange(m_ballCountdownText->m_tint, Colour::Transparent);
  Listen<&NewBallCountdown::NewBallCountdownTimer>(Gameplay::CountdownNewBallChanged);
}

void NewBallCountdown::NewBallCountdownTimer(int32_t count) {
  m_animator->Set("NewBallCountdown", 1);
  m_ballCountdownText->m_tint = m_defaultColor;
  m_ballCountdownText->SetText(count > 0 ? std::to_string(count) : m_finalWord);
  if (count <= 0) After(1, Bind<&NewBallCountdown::FadeOut>(this));
}

}  // namespace Zanter
