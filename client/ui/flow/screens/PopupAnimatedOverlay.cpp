#include "client/ui/flow/screens/PopupAnimatedOverlay.h"

#include "base/events/GameplayEvents.h"
#include "base/events/UIEvents.h"
#include "client/game/match/root/GameManager.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Schema.h"
#include "engine/world/Routine.h"
#include "engine/world/World.h"
#include "shared/match/effects/ScreenEffects.h"

namespace Zanter {

void PopupAnimatedOverlay::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  const auto* effect = EffectIn<AnimatedPopupGameModeEffect>(info);
  if (!effect) return Close();
  m_PopupId = effect->m_PopupId;
  m_Title->SetText(effect->m_PopupTitle);
  m_Description->SetText(effect->m_PopupMessage);
  m_PopupPosition->m_anchorMin = effect->m_PopupAnchorMin;
  m_PopupPosition->m_anchorMax = effect->m_PopupAnchorMax;
  m_PopupPosition->m_offset = effect->m_PopupPosition;
  if (effect->m_AnimationController) m_AnimationController->SetGraph(effect->m_AnimationController->Graph());
  m_WaitUntilModalPopupIsClosed = effect->m_WaitUntilModalPopupClose;
  const bool isInMatch = GetWorld().Get<GameManager>() != nullptr;
  if (!m_WaitUntilModalPopupIsClosed && isInMatch && GameManager::IsSinglePlayerGameMode()) {
    After(effect->m_PopupDuration, Bind<&BaseScreen::Close>(this));
  }
}

void PopupAnimatedOverlay::RegisterEvents() {
  Listen<&PopupAnimatedOverlay::OnModalPopupDisplayed>(EventsContainer::Gameplay::ModalPopupDisplayed);
  Listen<&PopupAnimatedOverlay::OnHideAnimatedPopup>(EventsContainer::UI::HideAnimatedPopup);
}

void PopupAnimatedOverlay::OnModalPopupDisplayed(bool isDisplayed) {
  if (!isDisplayed && m_WaitUntilModalPopupIsClosed) Close();
}

void PopupAnimatedOverlay::OnHideAnimatedPopup(int32_t popupId) {
  if (popupId == m_PopupId) Close();
}

void PopupAnimatedOverlay::Describe(Schema<PopupAnimatedOverlay>& schema) {
  schema.Fields<&PopupAnimatedOverlay::m_PopupPosition, &PopupAnimatedOverlay::m_AnimationController>();
}

}  // namespace Zanter
