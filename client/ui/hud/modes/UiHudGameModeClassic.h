#pragma once
#include "client/ui/hud/modes/GameModePanels.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/drawing/Image.h"

namespace Zanter {

/// Panel of the ball mode.
class UiHudGameModeClassic : public UiHudGameModeBase {
public:
  // Animator parameters for scripts that animate the score bar
  static constexpr const char *ANIM_PARAM_PLAY_ANIMATION = "PlayAnimation", *ANIM_PARAM_TEAM = "Team";
  static void SetAnimatorInteger(const Ref<Animator>& animator, NameId name, int value) {
    if (animator) animator->Set(name, float(value));
  }

  static void Describe(Schema<UiHudGameModeClassic>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnEntranceEnd() { m_scoreBarAnimator->Set("showScorebar", 1); }
  void OnBallActivated();
  void OnGameTimerChanged(float timer, float previousTimer);
  void OnCountdownChanged(int32_t counter);
  void OnAdditionalTime(int32_t, int32_t) { m_txtTimer->m_tint = {1, 0.09f, 0.33f}; }
  void ShowPlay();

  Ref<Animator> m_scoreBarAnimator;
  Ref<Label> m_txtTimer, m_txtBallOwnerPlayerName, m_txtCountdown;
  Ref<Label> m_txtScoreBlue, m_txtScoreRed;  // never changed: they show the template's text
  Ref<Image> m_lapArrow;
  std::vector<Ref<Image>> m_lapSegments;
  Ref<Node> m_countdown;
};

}  // namespace Zanter
