#include "client/ui/flow/locker/ScreenShop.h"

#include "client/ui/flow/manager/MenuAccess.h"
#include "client/ui/online/UiShopOffer.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/events/Selection.h"
#include "engine/canvas/text/Label.h"
#include "engine/input/Input.h"
#include "shared/customization/Preset.h"
#include "shared/input/InputActionIds.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {
namespace {

constexpr NameId ANIM_PARAM_ALREADYOWNED = "isAlreadyOwned";

}  // namespace

void ScreenShop::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  m_defaultItemPreviewImg = m_currentItemPreviewImg->m_sprite;
  CreateDisplay();
}

void ScreenShop::CreateDisplay() {
  SetFirstSelectableSelected(m_shopItemsContainer->Find<Widget>(In::Children, With::ActiveOnly));
  SelectFirstSelectable();
}

void ScreenShop::RegisterEvents() {
  GetInput().WhenPressed(InputActionIds::MenuX).Add(Bind<&ScreenShop::OnInputUISubmit>(this));
}

void ScreenShop::UnregisterEvents() {
  if (Input* input = GetWorld().Get<Input>()) input->WhenPressed(InputActionIds::MenuX).RemoveAllOf(this);
}

void ScreenShop::OnUpdate(float) {
  const Ref<Node>& selected = GetSelection().Get();
  const Ref<UiShopOffer> offer =
      selected && selected != m_lastShopItemSelected ? selected->Find<UiShopOffer>() : nullptr;
  if (!offer) return;
  m_lastShopItemSelected = selected;
  m_currentShopOffer = offer;
  UpdateCurrentShopItemDisplay();
}

void ScreenShop::UpdateCurrentShopItemDisplay() {
  const Ref<Preset> preset = m_currentShopOffer->Preset();
  m_currentItemNameTxt->SetText(m_currentShopOffer->ShopOffer().m_nameId);
  m_currentItemPreviewImg->m_sprite = preset && preset->m_Icon ? preset->m_Icon : m_defaultItemPreviewImg;
  m_animator->Set(ANIM_PARAM_ALREADYOWNED, m_currentShopOffer->IsOwned);
}

void ScreenShop::OnInputUISubmit(int action) {
  if (action != InputActionIds::MenuX || !m_currentShopOffer || m_currentShopOffer->IsOwned) return;
  m_currentShopOffer->IsOwned = true;
  m_animator->Set(ANIM_PARAM_ALREADYOWNED, true);
}

bool ScreenShop::BackInternal() {
  GoBackInMenuFlow();
  return true;
}

void ScreenShop::Describe(Schema<ScreenShop>& schema) {
  using T = ScreenShop;
  schema.Fields<&T::m_animator, &T::m_shopItemsContainer, &T::m_currentItemPreviewImg, &T::m_currentItemNameTxt>();
}

}  // namespace Zanter
