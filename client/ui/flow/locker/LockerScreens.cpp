#include "client/ui/flow/locker/LockerScreens.h"

#include "client/game/online/progression/HeroOverviewTemplate.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/customization/UiPlayerCustomizerHelper.h"
#include "client/ui/flow/locker/Menu.h"
#include "client/ui/flow/manager/MenuAccess.h"
#include "client/ui/flow/models/HeroOverviewUIDataManager.h"
#include "client/ui/flow/models/WeaponSelectionUIDataManager.h"
#include "client/ui/flow/onboarding/UIControllerProgression.h"
#include "client/ui/flow/postmatch/PostMatchFlow.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/online/QuestWidgets.h"
#include "client/ui/online/ShopWidgets.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/core/Canvas.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/events/Selection.h"
#include "engine/content/Content.h"
#include "engine/input/Input.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {
namespace {

constexpr NameId ANIM_PARAM_ALREADYOWNED = "isAlreadyOwned";

bool GoBackInMenuFlow() {
  if (Main::Instance) GetMenuFlow().Back();
  return true;
}

}  // namespace

// Characters

void ScreenCharacterSelection::RegisterEvents() {
  m_weaponName.Compose(Bind(this, [] {
    if (Main::Instance) UIManager::Get().WeaponSelectionUIDataManager()->RefreshWeaponName();
  }));
}

bool ScreenCharacterSelection::BackInternal() {
  const bool endsSearch = ScreenManager::Get()->IsScreenOpen(ScreenType::Loading);
  if (!endsSearch) ScreenManager::Get()->ChangeScreen(ScreenType::MainMenu);
  return true;
}

bool PopupCharacterInformation::BackInternal() {
  ScreenManager::Get()->CloseScreen(ScreenType::CharacterInformation);
  return true;
}

void PopupHeroOverview::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  const auto configuration = info.has_value() ? TryGetHeroOverviewConfiguration() : nullptr;
  const auto* weaponClass = std::any_cast<WeaponClass>(&info);
  if (!configuration || !weaponClass) return;
  for (const Ref<HeroOverviewTemplate>& hero : configuration->m_HeroOverviewTemplates) {
    if (hero && hero->m_WeaponClass == *weaponClass)
      return UIManager::Get().HeroOverviewUIDataManager()->SetHeroOverviewTemplate(*hero);
  }
  Logs::LogError(Logs::Cat::UI, "Cannot load hero overview template for {0}", *weaponClass);
}

Ref<HeroOverviewConfiguration> PopupHeroOverview::TryGetHeroOverviewConfiguration() const {
  const auto configuration = GetWorld().Get<Content>()->Load<HeroOverviewConfiguration>(HeroOverviewConfigurationPath);
  if (!configuration)
    Logs::LogError(Logs::Cat::UI, "Cannot load hero overview configuration at {0}", HeroOverviewConfigurationPath);
  return configuration;
}

void PopupHeroOverview::SetupCanvas(Ref<Camera> uiCamera) {
  constexpr int AboveAllLayers = 200;
  BaseScreen::SetupCanvas(uiCamera);
  GetNode().Find<Canvas>(In::Children)->m_order = AboveAllLayers;
}

bool PopupHeroOverview::BackInternal() {
  if (!IsClosing()) Close();
  return true;
}

void PopupHeroOverview::OnClose() {
  BaseScreen::OnClose();
  if (!Main::Instance) return;  // the UI test scene shows this screen with mock data
  UIManager& ui = UIManager::Get();
  ui.GetUiController<UIControllerProgression>()->CompleteOnboardingStep(PlayerOnboardingSteps::HeroOverview, true);
  if (ScreenManager::Get()->IsScreenOpen(ScreenType::GenericUnlockReward)) {
    ui.PostMatchFlow().GoToNextState();
    ScreenManager::Get()->OpenScreen(ScreenType::MainMenu);
  }
  ui.HeroOverviewUIDataManager()->ResetHeroOverviewTemplate();
}

// Shops

void ScreenCharacterShopItem::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  if (Menu::Get()) Menu::Get()->PlayerCustomizer()->ReinitializeCustomization(false);
}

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

bool ScreenShop::BackInternal() { return GoBackInMenuFlow(); }

void ScreenShop::Describe(Schema<ScreenShop>& schema) {
  using T = ScreenShop;
  schema.Fields<&T::m_animator, &T::m_shopItemsContainer, &T::m_currentItemPreviewImg, &T::m_currentItemNameTxt>();
}

// Career and profile

void ScreenCareer::RegisterEvents() {
  m_btnProfile->m_clicked.Add(Bind(this, [] { ScreenManager::Get()->ShowPopupGeneric(PopupType::InfoNotAvailable); }));
  m_btnLeaderboard->m_clicked.Add(Bind(this, [] { TryGoToScreen(ScreenType::Leaderboard); }));
}

void ScreenCareer::UnregisterEvents() {
  for (const Ref<ZanterButton>& button : {m_btnProfile, m_btnLeaderboard}) {
    if (button) button->m_clicked.Clear();
  }
}

void ScreenCareer::Describe(Schema<ScreenCareer>& schema) {
  schema.Fields<&ScreenCareer::m_btnProfile, &ScreenCareer::m_btnLeaderboard>();
}

void ScreenProfile::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  CreateDisplay();
}

void ScreenProfile::CreateDisplay() {
  for (int i = 0; i < EQUIPPED_SPONSOR_MAX; ++i)
    GetWorld().Instantiate(m_sponsorCardTemplate, {.m_parent = m_sponsorCardContainer});
}

bool ScreenProfile::BackInternal() { return GoBackInMenuFlow(); }

void ScreenProfile::Describe(Schema<ScreenProfile>& schema) {
  schema.Fields<&ScreenProfile::m_sponsorCardTemplate, &ScreenProfile::m_sponsorCardContainer>();
}

}  // namespace Zanter
