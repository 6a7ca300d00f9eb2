#pragma once
#include "client/game/online/social/GroupModule.h"
#include "client/ui/widgets/UIBehaviour.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/data/NameId.h"

namespace Engine {
class Animator;
class Label;
class Slider;
}  // namespace Engine

namespace Zanter {

/// Asks whether to join a party, and reports the answer exactly once. The answer is yes for its accept button and the
/// confirm input; it is no for its other button, after a timeout, and if the prompt is destroyed.
class UiInvitePrompt : public UIBehaviour {
public:
  void Initialize(const Zanter::GroupData& group);
  const Zanter::GroupData& GroupData() const { return m_groupData; }
  void AcceptInvite() { Answer(true); }
  void DeclineInvite() { Answer(false); }
  /// Fades out and then destroys the prompt. The caller must have handled the answer.
  void Close();
  void OnOutAnimCompleted();

  Event<bool, const Zanter::GroupData&> InviteAccepted;
  static void Describe(Schema<UiInvitePrompt>& schema);

private:
  static constexpr NameId ANIM_PARAM_PLAY_ANIMATION = "PlayAnimation";

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void OnDestroying() override { DeclineInvite(); }
  void RegisterEvents();
  void UnregisterEvents();
  void OnInputUISubmit(int) { AcceptInvite(); }
  void Answer(bool accepted);

  Ref<Animator> m_animator;
  Ref<Label> m_txtPlayerName;
  Ref<Image> m_playerAvatar;
  Ref<Slider> m_timerSlider;
  Ref<ZanterButton> m_btnAccept, m_btnDecline;
  float m_timerDuration = 30, m_counter = 0;  // seconds
  Zanter::GroupData m_groupData;
  bool m_updateTimer = true, m_answerGiven = false;
};

}  // namespace Zanter
