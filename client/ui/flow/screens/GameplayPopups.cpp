#include "client/ui/flow/screens/GameplayPopups.h"

#include "base/events/GameplayEvents.h"
#include "base/events/UIEvents.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/screens/ScreenMaps.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/core/Rect.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Schema.h"
#include "engine/world/Routine.h"
#include "shared/match/effects/ScreenEffects.h"

namespace Zanter {
namespace {

template <class Effect> const Effect* EffectIn(const std::any& info) {
  const auto* effect = std::any_cast<const Effect*>(&info);
  return effect ? *effect : nullptr;
}

}  // namespace

void GameplayPopup::SetTitle(const PopupGameModeEffect& effect) {
  m_Title->SetText(PopupText(effect.m_DebugPopupTitle, effect.m_PopupTitleTevraID));
}

void GameplayPopup::SetDescription(const PopupGameModeEffect& effect) {
  m_Description->SetText(PopupText(effect.m_DebugPopupMessage, effect.m_PopupMessageTevraID));
}

void GameplayPopup::Describe(Schema<GameplayPopup>& schema) {
  schema.Fields<&GameplayPopup::m_Title, &GameplayPopup::m_Description>();
}

// PopupModal

void PopupModal::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  const auto* effect = EffectIn<PopupGameModeEffect>(info);
  if (!effect) return Close();
  SetTitle(*effect);
  SetDescription(*effect);
  SetPopupCaption(*effect);
  EventsContainer::Gameplay::FireModalPopupDisplayed(true);
  if (effect->m_ButtonAppearanceDelay > 0) {
    m_Button->SetActive(false);
    After(effect->m_ButtonAppearanceDelay, Bind<&PopupModal::ShowButton>(this));
  }
  if (effect->m_DurationBeforeDisplaying > 0) {
    m_Group->m_opacity = 0;
    After(effect->m_DurationBeforeDisplaying, Bind<&PopupModal::ShowPopup>(this));
  }
}

void PopupModal::SetPopupCaption(const PopupGameModeEffect& effect) {
  m_ButtonCaption->SetText(PopupText(m_ButtonCaption->Text(), effect.m_PopupButtonTevraID));
}

void PopupModal::ShowPopup() { m_Group->m_opacity = 1; }

void PopupModal::Describe(Schema<PopupModal>& schema) {
  schema.Fields<&PopupModal::m_Button, &PopupModal::m_ButtonCaption, &PopupModal::m_Group>();
}

// PopupObjective

void PopupObjective::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  const auto* effect = EffectIn<PopupGameModeEffect>(info);
  if (!effect) return Close();
  SetTitle(*effect);
  SetDescription(*effect);
  After(effect->m_Duration, Bind<&BaseScreen::Close>(this));
}

// PopupAnimatedOverlay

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
  EventsContainer::Gameplay::ModalPopupDisplayed.Subscribe<&PopupAnimatedOverlay::OnModalPopupDisplayed>(this);
  EventsContainer::UI::HideAnimatedPopup.Subscribe<&PopupAnimatedOverlay::OnHideAnimatedPopup>(this);
}

void PopupAnimatedOverlay::UnregisterEvents() {
  EventsContainer::Gameplay::ModalPopupDisplayed.Unsubscribe<&PopupAnimatedOverlay::OnModalPopupDisplayed>(this);
  EventsContainer::UI::HideAnimatedPopup.Unsubscribe<&PopupAnimatedOverlay::OnHideAnimatedPopup>(this);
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
