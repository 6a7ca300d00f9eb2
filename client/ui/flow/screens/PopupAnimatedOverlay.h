#pragma once
#include "client/ui/flow/screens/GameplayPopup.h"

namespace Engine {
class Animator;
class RectTransform;
}  // namespace Engine

namespace Zanter {

/// Highlights a part of the HUD. The AnimatedPopupGameModeEffect in `info` defines its position and animation.
class PopupAnimatedOverlay : public GameplayPopup {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  static void Describe(Schema<PopupAnimatedOverlay>& schema);

private:
  void RegisterEvents() override;
  void OnModalPopupDisplayed(bool isDisplayed);
  void OnHideAnimatedPopup(int32_t popupId);

  Ref<RectTransform> m_PopupPosition;
  Ref<Animator> m_AnimationController;
  bool m_WaitUntilModalPopupIsClosed = false;
  int32_t m_PopupId = -1;
};

}  // namespace Zanter
