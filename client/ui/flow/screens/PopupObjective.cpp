#include "client/ui/flow/screens/PopupObjective.h"

#include "engine/world/Routine.h"
#include "shared/match/effects/ScreenEffects.h"

namespace Zanter {

void PopupObjective::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  const auto* effect = EffectIn<PopupGameModeEffect>(info);
  if (!effect) return Close();
  SetTitle(*effect);
  SetDescription(*effect);
  After(effect->m_Duration, Bind<&BaseScreen::Close>(this));
}

}  // namespace Zanter
