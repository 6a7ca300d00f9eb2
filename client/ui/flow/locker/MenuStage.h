#pragma once
#include "client/ui/flow/locker/Menu.h"
#include "client/ui/widgets/UIBehaviour.h"

namespace Engine {
class Image;
}

namespace Zanter {

struct GroupData;

/// Shows the player's skater in the main menu, with up to two other members of their party.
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

/// While its screen is open, the stage shows the selected character class instead of the player's skater.
class ChosenClassOnStage : public Component {
public:
  void EachFrame() override;
  void WhenDisabled() override;

private:
  int m_shownIndex = -1;
  Ref<Node> m_body;
};

/// Keeps the camera's horizontal field of view in windows narrower than 16:9, by extending the vertical one. The canvas
/// does the same, so that names stay at their skaters.
class KeepViewWidth : public Component {
public:
  void WhenWoken() override;
  void EachFrame() override;

private:
  Ref<Camera> m_camera;
  float m_slope = 0;  // slope of the view's upper edge at 16:9
};

/// Shows the texture that the menu scene is drawn into. Shows nothing while the menu scene isn't loaded.
class UiPanelSceneRenderTexture : public UIBehaviour {
public:
  static void Describe(Schema<UiPanelSceneRenderTexture>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void EachLateFrame() override;

  Ref<Image> m_renderTextureScene;
};

}  // namespace Zanter
