#pragma once
#include "client/ui/flow/options/GameInputBlock.h"
#include "client/ui/flow/screens/GameplayPopup.h"
#include "engine/object/Node.h"

namespace Engine {
class Group;
class Label;
}  // namespace Engine

namespace Zanter {

class PopupGameModeEffect;

/// Shows a text that the player must confirm. Scripts can wait until it is closed, with a PopupModalMonitor. Its button
/// is bound to IMenuDataManager::ClosePopupScreen.
class PopupModal : public GameplayPopup {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  static void Describe(Schema<PopupModal>& schema);

private:
  void OnDestroying() override;
  void SetPopupCaption(const PopupGameModeEffect& effect);
  void ShowPopup();
  void ShowButton() { m_Button->SetActive(true); }

  Ref<Group> m_Group;  // contains all visible elements; the group on the root node is used by the transitions
  Ref<Node> m_Button;
  Ref<Label> m_ButtonCaption;
  GameInputBlock m_inputBlock;
};

}  // namespace Zanter
