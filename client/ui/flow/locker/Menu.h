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

/// One view of the menu scene: a camera, and who stands where before it.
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

  /// That of the scene in which this setup stands.
  class Menu& GetMenu() const;
  void MovePlayerTo(const Node& stand) const;

private:
  void OnAwake(ZanterBehaviourRegister& rbr) final;
  void OnDestroying() final;

  Ref<Camera> m_setupCamera;
};

/// The root of the menu scene: the stage behind the menus, with the player's skater on it. At most one setup is active;
/// its camera draws into the scene texture, which the screens' background shows.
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
  /// None while the menu scene isn't loaded.
  static Ref<Menu> Get();
  static UIControllerInventory* InventoryController();

  void OnSceneLoaded() { InitializePlayerCustomization(); }
  void InitializePlayerCustomization();

  // These two throw for a setup that the scene doesn't have.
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
  /// Keeps the texture as large as the window, or the skater would be stretched.
  void EachFrame() override;

  std::vector<SetupData> m_setupData;
  std::map<MenuSetup, Ref<UiSetupBase>> m_setups;
  Ref<Node> m_player;
  Ref<UiPlayerCustomizerHelper> m_playerCustomizer;
  Ref<Camera> m_idleCamera;  // shows the stage behind screens that have no setup, such as the options
  std::unique_ptr<Texture> m_sceneRT;
};

}  // namespace Zanter
