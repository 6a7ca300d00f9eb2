#include "client/ui/flow/social/UiInvitePrompt.h"

#include "engine/animation/Animator.h"
#include "engine/canvas/text/Label.h"
#include "engine/canvas/widgets/Slider.h"
#include "engine/input/Input.h"
#include "engine/type/Schema.h"

namespace Zanter {

void UiInvitePrompt::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1000);
  m_counter = m_timerDuration;
  RegisterEvents();
}

void UiInvitePrompt::RegisterEvents() {
  GetInput().WhenPressed(InputActionIds::MenuA).Add(Bind<&UiInvitePrompt::OnInputUISubmit>(this));
  m_btnAccept->m_clicked.Add(Bind<&UiInvitePrompt::AcceptInvite>(this));
  m_btnDecline->m_clicked.Add(Bind<&UiInvitePrompt::DeclineInvite>(this));
}

void UiInvitePrompt::UnregisterEvents() {
  GetInput().WhenPressed(InputActionIds::MenuA).RemoveAllOf(this);
  for (const Ref<ZanterButton>& button : {m_btnAccept, m_btnDecline}) {
    if (button) button->m_clicked.RemoveAllOf(this);
  }
}

void UiInvitePrompt::Initialize(const Zanter::GroupData& group) {
  m_groupData = group;
  m_txtPlayerName->SetText(group.Leader() ? group.Leader()->m_ProfileId : "");
  m_counter = m_timerDuration;
}

void UiInvitePrompt::OnUpdate(float deltatime) {
  if (!m_updateTimer) return;
  m_counter -= deltatime;
  m_timerSlider->SetValue(m_counter / m_timerDuration);
  if (m_counter <= 0) DeclineInvite();
}

void UiInvitePrompt::Answer(bool accepted) {
  if (std::exchange(m_answerGiven, true)) return;
  InviteAccepted.Raise(accepted, m_groupData);
  Close();
}

void UiInvitePrompt::Close() {
  UnregisterEvents();
  m_answerGiven = true;
  m_updateTimer = false;
  if (m_animator) m_animator->Set(ANIM_PARAM_PLAY_ANIMATION, true);
}

void UiInvitePrompt::OnOutAnimCompleted() { Destroy(GetNode()); }

void UiInvitePrompt::Describe(Schema<UiInvitePrompt>& schema) {
  using T = UiInvitePrompt;
  schema.Fields<&T::m_animator, &T::m_txtPlayerName, &T::m_playerAvatar, &T::m_timerSlider, &T::m_btnAccept,
                &T::m_btnDecline, &T::m_timerDuration>();
  schema.Calls<&T::OnOutAnimCompleted>();
}

}  // namespace Zanter
