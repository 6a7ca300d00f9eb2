#include "client/ui/flow/screens/PopupModal.h"

#include "base/events/GameplayEvents.h"
#include "base/events/UIEvents.h"
#include "client/ui/flow/screens/ScreenMaps.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Schema.h"
#include "engine/world/Routine.h"
#include "shared/match/effects/ScreenEffects.h"

namespace Zanter {

void PopupModal::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  const auto* effect = EffectIn<PopupGameModeEffect>(info);
  if (!effect) return Close();
  m_inputBlock.Set(GetInput(), true);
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

void PopupModal::OnDestroying() {
  m_inputBlock.Set(GetInput(), false);
  BaseScreen::OnDestroying();
}

void PopupModal::SetPopupCaption(const PopupGameModeEffect& effect) {
  m_ButtonCaption->SetText(PopupText(m_ButtonCaption->Text(), effect.m_PopupButtonTevraID));
}

void PopupModal::ShowPopup() { m_Group->m_opacity = 1; }

void PopupModal::Describe(Schema<PopupModal>& schema) {
  schema.Fields<&PopupModal::m_Button, &PopupModal::m_ButtonCaption, &PopupModal::m_Group>();
}

}  // namespace Zanter
