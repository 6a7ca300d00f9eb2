#include "client/ui/flow/locker/PopupHeroOverview.h"

#include "base/logging/Logs.h"
#include "client/game/online/progression/HeroOverviewTemplate.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/manager/UIManager.h"
#include "client/ui/flow/models/HeroOverviewUIDataManager.h"
#include "client/ui/flow/onboarding/UIControllerProgression.h"
#include "client/ui/flow/postmatch/PostMatchFlow.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/canvas/core/Canvas.h"
#include "engine/content/Content.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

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

}  // namespace Zanter
