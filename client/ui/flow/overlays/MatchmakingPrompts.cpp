#include "client/ui/flow/overlays/MatchmakingPrompts.h"

#include "base/events/UIEvents.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/text/Label.h"
#include "engine/input/Input.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

// UiMatchmakingPrompt

void UiMatchmakingPrompt::Describe(Schema<UiMatchmakingPrompt>& schema) {
  using T = UiMatchmakingPrompt;
  schema.Fields<&T::m_animator, &T::m_buttonCancelImage, &T::m_btnCancel, &T::m_holdButtonDuration>();
}

void UiMatchmakingPrompt::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1000);
  RegisterEvents();
  m_animator->Set("DisplayPrompt", true);
}

void UiMatchmakingPrompt::Close() {
  UnregisterEvents();
  Destroy(GetNode());
}

void UiMatchmakingPrompt::RegisterEvents() {
  using InputActionIds::MenuB;
  GetInput().WhenPressed(MenuB).Add(Bind<&UiMatchmakingPrompt::OnInputStarted>(this));
  GetInput().WhenReleased(MenuB).Add(Bind<&UiMatchmakingPrompt::OnInputCancelled>(this));
  GetInput().WhenHeldFor(MenuB, m_holdButtonDuration).Add(Bind<&UiMatchmakingPrompt::OnInputConfirmed>(this));
  m_btnCancel->m_clicked.Add(Bind<&UiMatchmakingPrompt::BtnCancel_OnClick>(this));
}

void UiMatchmakingPrompt::UnregisterEvents() {
  using InputActionIds::MenuB;
  GetInput().WhenPressed(MenuB).RemoveAllOf(this);
  GetInput().WhenReleased(MenuB).RemoveAllOf(this);
  GetInput().WhenHeldFor(MenuB, m_holdButtonDuration).RemoveAllOf(this);
  if (m_btnCancel) m_btnCancel->m_clicked.RemoveAllOf(this);
}

void UiMatchmakingPrompt::OnUpdate(float) {
  if (m_stage == Stage::Searching && GetWorld().Get<ClientFlow>()->CanCancelLaunch()) SetStage(Stage::CanCancel);
}

void UiMatchmakingPrompt::SetStage(Stage stage) {
  m_stage = stage;
  m_animator->Set("MatchMakingState", float(stage));
}

void UiMatchmakingPrompt::OnInputStarted(int) {
  if (m_stage != Stage::CanCancel) return;
  m_holdButtonRoutine.Stop();
  m_holdButtonRoutine = Run(updateHoldButton());
}

void UiMatchmakingPrompt::OnInputCancelled(int) {
  m_holdButtonRoutine.Stop();
  m_buttonCancelImage->m_fill = 0;
}

Routine UiMatchmakingPrompt::updateHoldButton() {
  for (float elapsed = 0; elapsed < m_holdButtonDuration; elapsed += GetWorld().GetTime().Delta()) {
    m_buttonCancelImage->m_fill = elapsed / m_holdButtonDuration;
    co_await NextFrame();
  }
}

void UiMatchmakingPrompt::BtnCancel_OnClick() {
  if (m_stage != Stage::CanCancel) return;
  SetStage(Stage::Cancelling);
  GetWorld().Get<ClientFlow>()->CancelLaunch();
}

// ScreenQueueSystem

void ScreenQueueSystem::Describe(Schema<ScreenQueueSystem>& schema) { schema.Fields<&ScreenQueueSystem::m_txtInfo>(); }

void ScreenQueueSystem::OnAwake(ZanterBehaviourRegister& rbr) {
  BaseScreen::OnAwake(rbr);
  EventsContainer::UI::FireVideoIsStarted();
}

void ScreenQueueSystem::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  UpdateDisplayText();
  if (m_timeRemaining > 1) Run(UpdateTimeRemaining());
}

void ScreenQueueSystem::UpdateDisplayText() {
  m_txtInfo->SetText("We have a lot of players enjoying the game at the moment… <br>" +
                     (m_timeRemaining < 2 ? "Please wait as we prepare a spot for you!"
                                          : Format("We are saving you a spot in {0} minutes!", m_timeRemaining)));
}

Routine ScreenQueueSystem::UpdateTimeRemaining() {
  while (m_timeRemaining > 1) {
    co_await Seconds(60);
    --m_timeRemaining;
    UpdateDisplayText();
  }
}

}  // namespace Zanter
