#pragma once
#include "client/ui/flow/locker/Menu.h"
#include "client/ui/widgets/UIBehaviour.h"

namespace Engine {
class Image;
}

namespace Zanter {

struct GroupData;

/// The player's skater, with up to two members of his group beside him.
class UiMenuSetupMainMenu : public UiSetupBase {
public:
  static void Describe(Schema<UiMenuSetupMainMenu>& schema);

private:
  void OnSetupAwaked(ZanterBehaviourRegister& rbr) override;
  void OnDestroyingSetup() override {}
  void OnSetupActivated() override;
  void OnSetupDeactivated() override;
  void MovePlayerToPosition() { MovePlayerTo(*m_playerPosition); }
  void OnGroupUpdated(const GroupData* group);

  Ref<Node> m_playerPosition;
  Ref<UiPlayerCustomizerHelper> m_teamPlayer1Customizer, m_teamPlayer2Customizer;
};

/// While its screen is open, the chosen class stands on the stage in the place of the player's skater.
class ChosenClassOnStage : public Component {
public:
  void EachFrame() override;
  void WhenDisabled() override;

private:
  int m_shownIndex = -1;
  Ref<Node> m_body;
};

/// In a window that is narrower than 16:9, the camera beside it takes in more above and below instead of less at the
/// sides. The canvas does the same, so names stay with their skaters.
class KeepViewWidth : public Component {
public:
  void WhenWoken() override;
  void EachFrame() override;

private:
  Ref<Camera> m_camera;
  float m_slope = 0;  // of the view's upper edge at 16:9
};

/// Shows the menu scene's texture for as long as there is a menu scene, and nothing otherwise.
class UiPanelSceneRenderTexture : public UIBehaviour {
public:
  static void Describe(Schema<UiPanelSceneRenderTexture>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void EachLateFrame() override;

  Ref<Image> m_renderTextureScene;
};

}  // namespace Zanter
