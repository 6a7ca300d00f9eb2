#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/object/Node.h"

#include <map>
#include <memory>

namespace Engine {
class Camera;
class Texture;
}  // namespace Engine

namespace Zanter {

class UIControllerInventory;
class UiPlayerCustomizerHelper;

/// One setup of the menu scene: a camera and the positions of the characters in front of it.
class UiSetupBase : public ZanterBehaviour {
public:
  void ActivateSetup(Ref<Texture> target);
  void DeactivateSetup();
  void EnableCamera(bool enable);
  void SetCameraTarget(Ref<Texture> target);
  Ref<Camera> SetupCamera() const { return m_setupCamera; }

  static void Describe(Schema<UiSetupBase>& schema);

protected:
  virtual void OnSetupAwaked(ZanterBehaviourRegister& rbr) = 0;
  virtual void OnDestroyingSetup() = 0;
  virtual void OnSetupActivated() = 0;
  virtual void OnSetupDeactivated() = 0;
  virtual void RegisterEvents() {}
  virtual void UnregisterEvents() {}

  /// Returns the Menu of the scene that contains this setup.
  class Menu& GetMenu() const;
  void MovePlayerTo(const Node& target) const;

private:
  void OnAwake(ZanterBehaviourRegister& rbr) final;
  void OnDestroying() final;

  Ref<Camera> m_setupCamera;
};

/// The root of the menu scene: the 3D stage behind the menus, with the player's skater. At most one setup is active.
/// Its camera draws into the scene texture, which the screens show as their background.
class Menu : public ZanterBehaviour {
public:
  enum class MenuSetup : int32_t { MainMenu, PlayerCustomization, FreeLook };

  struct SetupData {
    MenuSetup setupType = MenuSetup::MainMenu;
    Ref<UiSetupBase> setup;
    static void Describe(Schema<SetupData>& schema);
  };

  Menu();
  ~Menu() override;
  /// Returns null while the menu scene isn't loaded.
  static Ref<Menu> Get();
  static UIControllerInventory* InventoryController();
  /// Returns a controller without any data if there is no UI manager, as in the UI test scene.
  static UIControllerInventory& InventoryOrEmpty();

  void OnSceneLoaded() { InitializePlayerCustomization(); }
  void InitializePlayerCustomization();

  // These two throw if the scene doesn't have the setup.
  Ref<UiSetupBase> GetSetup(MenuSetup setup) const { return m_setups.at(setup); }
  void ActivateSetup(MenuSetup setup);
  void DeactivateAllSetups();

  Ref<Node> Player() const { return m_player; }
  Ref<UiPlayerCustomizerHelper> PlayerCustomizer() const { return m_playerCustomizer; }
  Ref<Texture> SceneRenderTexture() const;

  static void Describe(Schema<Menu>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  /// Resizes the texture with the window, because the picture would be distorted otherwise.
  void EachFrame() override;

  std::vector<SetupData> m_setupData;
  std::map<MenuSetup, Ref<UiSetupBase>> m_setups;
  Ref<Node> m_player;
  Ref<UiPlayerCustomizerHelper> m_playerCustomizer;
  Ref<Camera> m_idleCamera;  // used behind screens without a setup, such as the options
  std::unique_ptr<Texture> m_sceneRT;
};

}  // namespace Zanter
