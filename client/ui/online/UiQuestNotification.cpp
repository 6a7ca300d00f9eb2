#include "client/ui/online/UiQuestNotification.h"

#include "engine/animation/Animator.h"
#include "engine/canvas/text/Label.h"
#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

void UiQuestNotification::Initialize(std::string_view questName, std::string_view completionMessage) {
  // Restarts the animator, because it is in or near the hidden state.
  if (!m_updateTimer) m_animator->SetGraph(m_animator->Graph());
  m_counter = m_timerDuration;
  m_updateTimer = true;
  m_txtQuestName->SetText(questName);
  m_txtQuestCompletionMessage->SetText(completionMessage);
}

void UiQuestNotification::OnUpdate(float deltatime) {
  if (!m_updateTimer) return;
  m_counter -= deltatime;
  if (m_counter <= 0) HideNotification();
}

void UiQuestNotification::HideNotification() {
  m_updateTimer = false;
  m_animator->Set(ANIM_PARAM_PLAY_ANIMATION, true);
}

void UiQuestNotification::OnOutAnimCompleted() { GetNode().SetActive(false); }

void UiQuestNotification::Describe(Schema<UiQuestNotification>& schema) {
  using T = UiQuestNotification;
  schema.Fields<&T::m_animator, &T::m_txtQuestName, &T::m_txtQuestCompletionMessage, &T::m_timerDuration>();
  schema.Calls<&T::OnOutAnimCompleted>();
}

}  // namespace Zanter
