#include "shared/match/effects/ScreenEffects.h"

#include "base/events/UIEvents.h"
#include "engine/type/Schema.h"
#include "shared/hud/WidgetType.h"

namespace Zanter {

using Hub = EventsContainer::UI;

void PopupGameModeEffect::Describe(Schema<PopupGameModeEffect>& schema) {
  using T = PopupGameModeEffect;
  schema.Fields<&T::m_PopupTitleTevraID, &T::m_DebugPopupTitle, &T::m_PopupMessageTevraID, &T::m_DebugPopupMessage,
                &T::m_PopupButtonTevraID, &T::m_Type, &T::m_Duration, &T::m_DurationBeforeDisplaying,
                &T::m_ButtonAppearanceDelay>();
}

void AnimatedPopupGameModeEffect::Describe(Schema<AnimatedPopupGameModeEffect>& schema) {
  using T = AnimatedPopupGameModeEffect;
  schema.Fields<&T::m_PopupId, &T::m_PopupTitle, &T::m_PopupMessage, &T::m_PopupDuration, &T::m_PopupPosition,
                &T::m_PopupAnchorMin, &T::m_PopupAnchorMax, &T::m_WaitUntilModalPopupClose>();
  schema.Optional<&T::m_AnimationController>();
}

void HideAnimatedPopupGameModeEffect::Describe(Schema<HideAnimatedPopupGameModeEffect>& schema) {
  schema.Fields<&HideAnimatedPopupGameModeEffect::m_PopupId>();
}

void ToggleWidgetVisibilityGameModeEffect::Describe(Schema<ToggleWidgetVisibilityGameModeEffect>& schema) {
  using T = ToggleWidgetVisibilityGameModeEffect;
  schema.Fields<&T::m_IsVisible, &T::m_ToggledWidgets>();
}

void PopupGameModeEffect::LaunchEffect(World&) const { Hub::FirePopupEvent(this); }
void AnimatedPopupGameModeEffect::LaunchEffect(World&) const { Hub::FireAnimatedPopupEvent(this); }
void HideAnimatedPopupGameModeEffect::LaunchEffect(World&) const { Hub::FireHideAnimatedPopup(m_PopupId); }

void ToggleWidgetVisibilityGameModeEffect::LaunchEffect(World&) const {
  for (const WidgetType widget : m_ToggledWidgets) Hub::FireUpdateUIWidgetVisibility(widget, m_IsVisible);
}

}  // namespace Zanter
