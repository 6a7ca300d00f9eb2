#include "client/ui/flow/locker/Menu.h"

#include "client/game/startup/boot/Main.h"
#include "client/game/startup/scenes/Loader.h"
#include "client/ui/customization/UiPlayerCustomizerHelper.h"
#include "client/ui/flow/locker/LockerControllers.h"
#include "client/ui/flow/manager/MenuAccess.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/type/Schema.h"

namespace Zanter {

// UiSetupBase

void UiSetupBase::OnAwake(ZanterBehaviourRegister& rbr) {
  OnSetupAwaked(rbr);
  RegisterEvents();
  m_setupCamera->GetNode().SetActive(true);
  EnableCamera(false);
}

void UiSetupBase::OnDestroying() {
  UnregisterEvents();
  OnDestroyingSetup();
}

void UiSetupBase::ActivateSetup(Ref<Texture> target) {
  OnSetupActivated();
  SetCameraTarget(target);
  EnableCamera(true);
}

void UiSetupBase::DeactivateSetup() {
  EnableCamera(false);
  SetCameraTarget(nullptr);
  OnSetupDeactivated();
}

void UiSetupBase::EnableCamera(bool enable) {
  if (m_setupCamera) m_setupCamera->SetEnabled(enable);
}

void UiSetupBase::SetCameraTarget(Ref<Texture> target) {
  if (m_setupCamera) m_setupCamera->m_target = target;
}

Menu& UiSetupBase::GetMenu() const { return *GetNode().Find<Menu>(In::Parents); }

void UiSetupBase::MovePlayerTo(const Node& target) const {
  Node& player = *GetMenu().Player();
  player.SetPosition(target.Position());
  player.SetLocalRotation(target.Rotation());
}

void UiSetupBase::Describe(Schema<UiSetupBase>& schema) { schema.Fields<&UiSetupBase::m_setupCamera>(); }

// Menu

Menu::Menu() = default;
Menu::~Menu() = default;

Ref<Menu> Menu::Get() { return Main::Instance ? Main::Instance->Loader()->Menu() : nullptr; }

UIControllerInventory* Menu::InventoryController() { return FindUiController<UIControllerInventory>(); }

UIControllerInventory& Menu::InventoryOrEmpty() {
  static UIControllerInventory s_signedOut;
  UIControllerInventory* controller = InventoryController();
  return controller ? *controller : s_signedOut;
}

void Menu::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, true);
  for (const SetupData& data : m_setupData) {
    if (!m_setups.emplace(data.setupType, data.setup).second) throw std::logic_error("A menu setup is listed twice");
  }
  const Vec2 size = Renderer::Of(GetWorld()).ScreenSize();
  m_sceneRT = std::make_unique<Texture>(int(size.x), int(size.y));
  m_sceneRT->SetSampling(Texture::Wrap::Clamp, Texture::Filter::Nearest);
  m_idleCamera->m_target = SceneRenderTexture();
  DeactivateAllSetups();
}

void Menu::OnDestroying() { m_sceneRT.reset(); }

void Menu::EachFrame() {
  const Vec2 size = Renderer::Of(GetWorld()).ScreenSize();
  m_sceneRT->Resize(int(size.x), int(size.y));
}

Ref<Texture> Menu::SceneRenderTexture() const { return m_sceneRT.get(); }

void Menu::InitializePlayerCustomization() {
  if (m_playerCustomizer) m_playerCustomizer->Initialize(InventoryController());
}

void Menu::ActivateSetup(MenuSetup type) {
  const Ref<UiSetupBase> setup = GetSetup(type);
  DeactivateAllSetups();
  m_idleCamera->SetEnabled(false);
  setup->GetNode().SetActive(true);
  setup->ActivateSetup(SceneRenderTexture());
}

void Menu::DeactivateAllSetups() {
  for (const auto& [type, setup] : m_setups) {
    if (!setup) continue;
    setup->DeactivateSetup();
    setup->GetNode().SetActive(false);
  }
  m_idleCamera->SetEnabled(true);
}

void Menu::SetupData::Describe(Schema<SetupData>& schema) { schema.Fields<&SetupData::setupType, &SetupData::setup>(); }

void Menu::Describe(Schema<Menu>& schema) {
  schema.Fields<&Menu::m_setupData, &Menu::m_player, &Menu::m_idleCamera>();
  schema.Optional<&Menu::m_playerCustomizer>();
}

}  // namespace Zanter
