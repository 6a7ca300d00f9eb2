#pragma once
#include "client/ui/hud/root/UIHUDWidget.h"
#include "engine/animation/Animator.h"

namespace Zanter {

/// Shows the countdown to a new ball, and a final word when it reaches zero.
class NewBallCountdown : public UIHUDWidget {
public:
  void NewBallCountdownTimer(int32_t count);
  static void Describe(Schema<NewBallCountdown>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void FadeOut() { m_animator->Set("FadeBallCountdown", 1); }

  std::string m_finalWord;
  Ref<Animator> m_animator;
  Ref<Label> m_ballCountdownText;
  Colour m_defaultColor = Colour::Transparent;
};

}  // namespace Zanter
