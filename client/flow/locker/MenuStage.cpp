/*
 * Sets up the stage behind the main menu and shows the menu's rendered scene in a panel. While the
 * stage is active it listens to the player's group and shows up to two team mates; activation and
 * deactivation pair up to add and remove that listener. The panel asks the menu for its texture
 * each late frame and keeps nothing itself.
 */
#include "client/flow/locker/MenuStage.h"

#include "client/customization/preview/UiPlayerCustomizerHelper.h"
#include "client/flow/manager/MenuAccess.h"
#include "client/flow/social/UIControllerGroup.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/render/Texture.h"
#include "engine/type/Schema.h"

namespace Zanter {

void UiMenuSetupMainMenu::OnSetupAwaked(ZanterBehaviourRegister&) {
  m_teamPlayer1Customizer->Initialize(nullptr);
  m_teamPlayer2Customizer->Initialize(nullptr);
}

void UiMenuSetupMainMenu::OnSetupActivated() {
  MovePlayerToPosition();
  GetMenu().PlayerCustomizer()->ReinitializeCustomization(true);
  UIControllerGroup& group = *FindUiController<UIControllerGroup>();
  // The event tells only of later changes, so the present group is applied by hand first.
  OnGroupUpdated(group.GetCurrentGroup());
  group.onGroupUpdated.Add(Bind<&UiMenuSetupMainMenu::OnGroupUpdated>(this));
}

void UiMenuSetupMainMenu::OnSetupDeactivated() {
  // The controller may already be gone when the stage closes, so here it is checked, unlike on
  // activation.
  if (auto* group = FindUiController<UIControllerGroup>()) group->onGroupUpdated.RemoveAllOf(this);
}

void UiMenuSetupMainMenu::OnGroupUpdated(const GroupData* group) {
  // Without a group the player counts as alone. Two members show the first team mate only, three
  // or more show both.
  const size_t members = group ? group->m_Members.size() : 1;
  m_teamPlayer1Customizer->GetNode().SetActive(members > 1);
  m_teamPlayer2Customizer->GetNode().SetActive(members > 2);
}

void UiMenuSetupMainMenu::Describe(Schema<UiMenuSetupMainMenu>& schema) {
  using T = UiMenuSetupMainMenu;
  schema.Fields<&T::m_playerPosition, &T::m_teamPlayer1Customizer, &T::m_teamPlayer2Customizer>();
}

void UiPanelSceneRenderTexture::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  // Run once right away, so the image doesn't wait for the first late frame to get its texture or
  // be switched off.
  EachLateFrame();
}

void UiPanelSceneRenderTexture::EachLateFrame() {
  const Ref<Menu> menu = Menu::Get();
  m_renderTextureScene->m_texture = menu ? menu->SceneRenderTexture() : nullptr;
  // Without a texture the image is switched off, so it draws no empty area while there is no menu.
  m_renderTextureScene->SetEnabled(bool(m_renderTextureScene->m_texture));
}

void UiPanelSceneRenderTexture::Describe(Schema<UiPanelSceneRenderTexture>& schema) {
  schema.Fields<&UiPanelSceneRenderTexture::m_renderTextureScene>();
}

}  // namespace Zanter
