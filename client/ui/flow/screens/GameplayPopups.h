#pragma once
#include "client/ui/flow/screens/BaseScreen.h"

namespace Engine {
class Animator;
class Group;
class Label;
class Rect;
}  // namespace Engine

namespace Zanter {

class PopupGameModeEffect;

/// Base class of the popups that scripts open during a match. The argument of each is a pointer to its const effect. If
/// it is missing, the popup closes immediately. The back input doesn't close these popups and isn't passed on.
class GameplayPopup : public BaseScreen {
public:
  bool SelectFirstSelectable() override { return ClearSelection(); }
  static void Describe(Schema<GameplayPopup>& schema);

protected:
  bool BackInternal() override { return true; }
  void SetTitle(const PopupGameModeEffect& effect);
  void SetDescription(const PopupGameModeEffect& effect);

  Ref<Label> m_Title, m_Description;
};

/// Shows a text that the player must confirm. Scripts can wait until it is closed, with a PopupModalMonitor. Its button
/// is bound to IMenuDataManager::ClosePopupScreen.
class PopupModal : public GameplayPopup {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  static void Describe(Schema<PopupModal>& schema);

private:
  void SetPopupCaption(const PopupGameModeEffect& effect);
  void ShowPopup();
  void ShowButton() { m_Button->SetActive(true); }

  Ref<Group> m_Group;  // contains all visible elements; the group on the root node is used by the transitions
  Ref<Node> m_Button;
  Ref<Label> m_ButtonCaption;
};

/// Shows the name of an objective for a limited time.
class PopupObjective : public GameplayPopup {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
};

/// Highlights a part of the HUD. The effect defines the position and the animation.
class PopupAnimatedOverlay : public GameplayPopup {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  static void Describe(Schema<PopupAnimatedOverlay>& schema);

private:
  void RegisterEvents() override;
  void UnregisterEvents() override;
  void OnModalPopupDisplayed(bool isDisplayed);
  void OnHideAnimatedPopup(int32_t popupId);

  Ref<Rect> m_PopupPosition;
  Ref<Animator> m_AnimationController;
  bool m_WaitUntilModalPopupIsClosed = false;
  int32_t m_PopupId = -1;
};

}  // namespace Zanter
