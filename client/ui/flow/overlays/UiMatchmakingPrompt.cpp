#include "client/ui/flow/overlays/UiMatchmakingPrompt.h"

#include "client/game/flow/client/ClientFlow.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/input/Input.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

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

}  // namespace Zanter
