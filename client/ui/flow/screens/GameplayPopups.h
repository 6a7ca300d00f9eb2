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

/// Base of the popups that scripts raise during a match. Each is opened with a pointer to its const effect, closes at
/// once without one, and swallows the back input.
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

/// Holds the match up until the player has read it. Its button is bound to IMenuDataManager::ClosePopupScreen.
class PopupModal : public GameplayPopup {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  static void Describe(Schema<PopupModal>& schema);

private:
  void SetPopupCaption(const PopupGameModeEffect& effect);
  void ShowPopup();
  void ShowButton() { m_Button->SetActive(true); }

  Ref<Group> m_Group;  // around all that is seen; the one on the root belongs to the transitions
  Ref<Node> m_Button;
  Ref<Label> m_ButtonCaption;
};

/// Names an objective for a while.
class PopupObjective : public GameplayPopup {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
};

/// Points something out on the HUD, where and how its effect says.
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
