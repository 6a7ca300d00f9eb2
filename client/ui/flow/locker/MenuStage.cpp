#include "client/ui/flow/locker/MenuStage.h"

#include "client/game/flow/client/ClientFlow.h"
#include "client/game/match/ending/PlayerStatsTracker.h"
#include "client/game/match/pawns/ProtoBodies.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/customization/UiPlayerCustomizerHelper.h"
#include "client/ui/flow/locker/LockerControllers.h"
#include "client/ui/flow/manager/MenuAccess.h"
#include "client/ui/flow/models/WeaponSelectionUIDataManager.h"
#include "client/ui/flow/social/UIControllerGroup.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/pawn/data/PawnUtils.h"

namespace Zanter {

void UiMenuSetupMainMenu::OnSetupAwaked(ZanterBehaviourRegister&) {
  m_teamPlayer1Customizer->Initialize(nullptr);
  m_teamPlayer2Customizer->Initialize(nullptr);
}

void UiMenuSetupMainMenu::OnSetupActivated() {
  MovePlayerToPosition();
  GetMenu().PlayerCustomizer()->ReinitializeCustomization(true);
  UIControllerGroup& group = *FindUiController<UIControllerGroup>();
  OnGroupUpdated(group.GetCurrentGroup());
  group.onGroupUpdated.Add(Bind<&UiMenuSetupMainMenu::OnGroupUpdated>(this));
}

void UiMenuSetupMainMenu::OnSetupDeactivated() {
  if (auto* group = FindUiController<UIControllerGroup>()) group->onGroupUpdated.RemoveAllOf(this);
}

void UiMenuSetupMainMenu::OnGroupUpdated(const GroupData* group) {
  const size_t members = group ? group->m_Members.size() : 1;
  m_teamPlayer1Customizer->GetNode().SetActive(members > 1);
  m_teamPlayer2Customizer->GetNode().SetActive(members > 2);
}

void UiMenuSetupMainMenu::Describe(Schema<UiMenuSetupMainMenu>& schema) {
  using T = UiMenuSetupMainMenu;
  schema.Fields<&T::m_playerPosition, &T::m_teamPlayer1Customizer, &T::m_teamPlayer2Customizer>();
}

void ChosenClassOnStage::EachFrame() {
  const Ref<Menu> menu = Menu::Get();
  const int index = menu ? UIManager::Get().WeaponSelectionUIDataManager()->GetSelectedWeapon() : -1;
  if (std::exchange(m_shownIndex, index) == index || index < 0) return;
  const WeaponClass weaponClass = WeaponSelection::GetCharacterInfo(index).m_weaponClass;
  const PawnDescriptor* descriptor = GetWorld().Get<PawnUtils>()->ResolveWeaponClass(weaponClass);
  if (!descriptor) return;
  DestroyNow(m_body);
  const UnlockTracker& unlocks = GetWorld().Get<PlayerStatsTracker>()->UnlockTracker();
  const BodyType bodyType = Menu::InventoryOrEmpty().GetPhysicalAspect().m_BodyType;
  m_body = MakeMenuBody(*descriptor, unlocks.GetLatestUnlockedSkin(weaponClass), bodyType, menu->GetNode());
  m_body->SetWorldPose(menu->Player()->WorldPose());
  menu->Player()->SetActive(false);
}

void ChosenClassOnStage::WhenDisabled() {
  m_shownIndex = -1;
  const Ref<Menu> menu = Menu::Get();
  // When a match starts, the loading screen is still fading in. The class stays behind it until the scene is unloaded.
  if (!m_body || !menu || !Main::Instance->ClientFlow().IsIdle()) return;
  Destroy(m_body);
  menu->Player()->SetActive(true);
  menu->PlayerCustomizer()->SyncAnimationPlayback();
}

void KeepViewWidth::WhenWoken() {
  m_camera = GetNode().Find<Camera>();
  m_slope = Tan(m_camera->m_fieldOfView / 2 * RadiansPerDegree);
}

void KeepViewWidth::EachFrame() {
  const Vec2 size = Renderer::Of(GetWorld()).ScreenSize();
  const float stretch = Max(16 * size.y / (9 * Max(size.x, 1)), 1);
  m_camera->m_fieldOfView = 2 * Atan2(m_slope * stretch, 1) * DegreesPerRadian;
}

void UiPanelSceneRenderTexture::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  EachLateFrame();
}

void UiPanelSceneRenderTexture::EachLateFrame() {
  const Ref<Menu> menu = Menu::Get();
  m_renderTextureScene->m_texture = menu ? menu->SceneRenderTexture() : nullptr;
  m_renderTextureScene->SetEnabled(bool(m_renderTextureScene->m_texture));
}

void UiPanelSceneRenderTexture::Describe(Schema<UiPanelSceneRenderTexture>& schema) {
  schema.Fields<&UiPanelSceneRenderTexture::m_renderTextureScene>();
}

}  // namespace Zanter
