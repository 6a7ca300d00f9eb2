#include "client/ui/flow/manager/UIManager.h"

#include "base/binding/DependencyInjector.h"
#include "base/events/GameplayEvents.h"
#include "client/game/startup/boot/Boot.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/binding/tables/HelperFunctions.h"
#include "client/ui/flow/locker/LockerControllers.h"
#include "client/ui/flow/manager/MenuFlow.h"
#include "client/ui/flow/manager/UIStates.h"
#include "client/ui/flow/menus/UIControllerNews.h"
#include "client/ui/flow/models/HeroOverviewUIDataManager.h"
#include "client/ui/flow/models/MenuDataManager.h"
#include "client/ui/flow/models/ProgressionDataManager.h"
#include "client/ui/flow/models/QorServicesUIDataManager.h"
#include "client/ui/flow/models/WeaponSelectionUIDataManager.h"
#include "client/ui/flow/onboarding/FTUEDataManager.h"
#include "client/ui/flow/onboarding/UIControllerProgression.h"
#include "client/ui/flow/postmatch/PostMatchFlow.h"
#include "client/ui/flow/postmatch/UIControllerPostMatch.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/flow/social/UIControllerGroup.h"
#include "client/ui/flow/social/UIControllerLeaderBoard.h"
#include "client/ui/hud/models/GameModeDataManager.h"
#include "client/ui/hud/models/HudDataManager.h"
#include "engine/content/Content.h"
#include "shared/assets/AvailableScenesData.h"
#include "shared/match/data/ReplayType.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "shared/ui_toolkit/localization/LocalizationDBBinder.h"

namespace Zanter {

UIManager::UIManager()
    : m_states(std::make_unique<States>()),
      m_availableScenesData(AvailableScenesData::GetOrLoadAsset(*Main::Instance->GetWorld().Get<Content>())),
      m_UIControllers(std::in_place) {
  if (!m_availableScenesData) {
    m_defaultScenes = std::make_unique<AvailableScenesData>();
    m_availableScenesData = m_defaultScenes.get();
  }
  // This is also the order in which they are updated.
  GetUiController<UIControllerGroup>();
  GetUiController<UIControllerInventory>();
  GetUiController<UIControllerProgression>();
  GetUiController<UIControllerCharacterShop>();
  GetUiController<UIControllerNews>();
  GetUiController<UIControllerPostMatch>();
  GetUiController<UIControllerLeaderBoard>();
  GetUiController<UIControllerSponsor>();

  auto& [booting, signingOut, menu, loading, hud, postMatch, error] = *m_states;
  for (State<>* state :
       std::initializer_list<State<>*>{&booting, &signingOut, &menu, &loading, &hud, &postMatch, &error}) {
    m_StateMachine.Register(*state, {});
  }
}

UIManager::~UIManager() = default;

UIManager& UIManager::Get() { return Main::Instance->UIManager(); }

void UIManager::Initialize() {
  Main& main = *Main::Instance;
  m_isUnattended = Boot::Instance->LaunchCommandLineParams().m_ClientAutoStartMatch;
  CreateDataManagers();
  Tessaryn::Localization::LocalizationDB::RegisterStringBinder(std::make_shared<LocalizationDBBinder>(false));
  m_menuFlow = std::make_unique<Zanter::MenuFlow>();
  m_postMatchFlow = std::make_unique<Zanter::PostMatchFlow>();
  m_StateMachine.Init(m_states->m_Booting.TransitionTo());

  main.ClientFlow().AppliedStateTransition.Add(Bind<&UIManager::OnClientFlowAppliedStateTransitionEvent>(this));
  main.ZanterInputManager()->ActiveControllerChanged.Add(Bind<&UIManager::OnActiveControllerChanged>(this));
  main.ClientFlow().MaintenanceMessage.Add(Bind<&UIManager::OnMaintenanceMessageEvent>(this));
  m_hub.Add<&UIManager::OnStartReplay>(EventsContainer::Gameplay::StartReplay, this);
  ForEachController(&BaseUIController::Initialize);
  ScreenManager::Get()->OpenScreen(ScreenType::Notification);
}

void UIManager::CreateDataManagers() {
  auto& injector = Loomark::DependencyInjector::instance();
  m_MenuDataManager = injector.InitiateObject<Zanter::MenuDataManager>();
  m_HudDataManager = injector.InitiateObject<Zanter::HudDataManager>();
  m_GameModeDataManager = injector.InitiateObject<Zanter::GameModeDataManager>();
  m_FTUEDataManager = injector.InitiateObject<Zanter::FTUEDataManager>();
  m_QorServicesUIDataManager = injector.InitiateObject<Zanter::QorServicesUIDataManager>();
  m_WeaponSelectionUIDataManager = injector.InitiateObject<Zanter::WeaponSelectionUIDataManager>();
  m_ProgressionDataManager = injector.InitiateObject<Zanter::ProgressionDataManager>();
  m_HeroOverviewUIDataManager = injector.InitiateObject<Zanter::HeroOverviewUIDataManager>();
  injector.InitiateObject<Loomark::HelperFunctions>();  // would be reported as a mock if it were created on demand
}

void UIManager::Update() {
  const bool isSigningOut = Main::Instance->ClientFlow().IsSigningOut();
  if (isSigningOut && !m_StateMachine.IsIn(m_states->m_SigningOut)) {
    m_StateMachine.ExplicitTransition(m_states->m_SigningOut.TransitionTo());
  }
  m_StateMachine.Update();
  ForEachController(&BaseUIController::OnUpdate);
}

void UIManager::Shutdown() {
  Main& main = *Main::Instance;
  m_StateMachine.Shutdown();
  main.ClientFlow().AppliedStateTransition.RemoveAllOf(this);
  if (main.ZanterInputManager()) main.ZanterInputManager()->ActiveControllerChanged.RemoveAllOf(this);
  main.ClientFlow().MaintenanceMessage.RemoveAllOf(this);
  m_hub.Clear();
  ForEachController(&BaseUIController::OnDestroying);
  m_UIControllers.reset();
}

/// Iterates by index, because a controller may request another one, which is then added to the list.
void UIManager::ForEachController(void (BaseUIController::*step)()) {
  for (size_t i = 0; m_UIControllers && i < m_UIControllers->size(); ++i) {
    ((*m_UIControllers)[i].second.get()->*step)();
  }
}

void UIManager::OnClientFlowAppliedStateTransitionEvent(FlowState, FlowState currentState) {
  if (Main::Instance->ClientFlow().IsSigningOut() && currentState != FlowState::Booting) return;
  const auto changeTo = [this](auto& state) { m_StateMachine.ExplicitTransition(state.TransitionTo()); };
  switch (currentState) {
    case FlowState::None:
    case FlowState::StateLogin: return;
    case FlowState::Booting: return changeTo(m_states->m_Booting);
    case FlowState::Idle: return changeTo(m_states->m_Menu);
    case FlowState::RematchConfirmed:
    case FlowState::StartingMatch:
    case FlowState::FileReplay: return changeTo(m_states->m_Loading);
    case FlowState::Match: return changeTo(m_states->m_Hud);
    case FlowState::EndingMatch:
    case FlowState::PostMatch:
      if (!m_StateMachine.IsIn(m_states->m_PostMatch)) changeTo(m_states->m_PostMatch);
      return;
    case FlowState::StateError: return changeTo(m_states->m_Error);
  }
}

void UIManager::OnStartReplay(ReplayType replayType, PlayerBHV*) {
  if (replayType == ReplayType::FileReplay) m_StateMachine.ExplicitTransition(m_states->m_Hud.TransitionTo());
}

void UIManager::OnMaintenanceMessageEvent(const std::string& message) {
  ScreenManager::Get()->ShowPopupDynamicDefaultTemplate("Informations", message);
}

}  // namespace Zanter
