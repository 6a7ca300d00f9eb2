#include "client/ui/UiTypes.h"

#include "client/ui/flow/locker/LockerControllers.h"
#include "client/ui/flow/locker/LockerScreens.h"
#include "client/ui/flow/locker/Menu.h"
#include "client/ui/flow/locker/MenuStage.h"
#include "client/ui/flow/menus/ArenaSelector.h"
#include "client/ui/flow/menus/MainMenuPanels.h"
#include "client/ui/flow/menus/MenuCustomMatch.h"
#include "client/ui/flow/menus/MenuScreens.h"
#include "client/ui/flow/menus/ScreenPlayMenu.h"
#include "client/ui/flow/models/HeroOverviewUIDataManager.h"
#include "client/ui/flow/models/MenuDataManager.h"
#include "client/ui/flow/models/ProgressionDataManager.h"
#include "client/ui/flow/models/QorServicesUIDataManager.h"
#include "client/ui/flow/models/WeaponSelectionUIDataManager.h"
#include "client/ui/flow/onboarding/FTUEDataManager.h"
#include "client/ui/flow/options/OptionsPanels.h"
#include "client/ui/flow/options/OptionsScreens.h"
#include "client/ui/flow/options/OptionsTools.h"
#include "client/ui/flow/options/PopupOptions.h"
#include "client/ui/flow/overlays/MatchmakingPrompts.h"
#include "client/ui/flow/overlays/OverlayScreens.h"
#include "client/ui/flow/postmatch/EndMatch.h"
#include "client/ui/flow/postmatch/PostMatchFlow.h"
#include "client/ui/flow/postmatch/PostMatchLobby.h"
#include "client/ui/flow/postmatch/PostMatchScreens.h"
#include "client/ui/flow/postmatch/ProgressionElements.h"
#include "client/ui/flow/postmatch/ProgressionScreens.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/flow/screens/GameplayPopups.h"
#include "client/ui/flow/screens/LoadingScreens.h"
#include "client/ui/flow/screens/Panels.h"
#include "client/ui/flow/screens/Popups.h"
#include "client/ui/flow/screens/ScreenComponents.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/flow/screens/ScreenMaps.h"
#include "client/ui/flow/screens/SimpleScreens.h"
#include "client/ui/flow/screens/StartScreens.h"
#include "client/ui/flow/screens/TabPanels.h"
#include "client/ui/flow/screens/Watermark.h"
#include "client/ui/flow/social/Invitations.h"
#include "client/ui/flow/social/Leaderboard.h"
#include "client/ui/flow/social/PartyPanel.h"
#include "client/ui/flow/social/PartySlots.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddUiFlowTypes(Engine::Types& types) {
  types.Module("Flow");
  types.Add<EndMatch>();
  types.Add<Menu>();
  types.Add<UiSetupBase>();
  types.Add<UiPostMatchSetupBase>();
  types.Add<UiPostMatchSetupLobby>();
  types.Add<UiPostMatchSetupPodium>();
  types.Add<UiMenuSetupMainMenu>();
  types.Add<UiPanelSceneRenderTexture>();
  types.Add<ChosenClassOnStage>();
  types.Add<KeepViewWidth>();
  types.Add<BackAction>();
  types.Add<GoToScreenOnClick>();
  types.Add<LocalInventory>();
  types.Add<PopupCharacterInformation>();
  types.Add<PopupHeroOverview>();
  types.Add<ScreenCareer>();
  types.Add<ScreenCharacterShopItem>();
  types.Add<ScreenProfile>();
  types.Add<ScreenShop>();
  types.Add<ScreenManager>();
  types.Add<BaseScreen>();
  types.Add<GameplayPopup>();
  types.Add<OpenHyperlink>();
  types.Add<PopupAnimatedOverlay>();
  types.Add<PopupGeneric>();
  types.Add<PopupGenericList>();
  types.Add<PopupGenericTemplate>();
  types.Add<PopupModal>();
  types.Add<PopupModalConfirmation>();
  types.Add<PopupObjective>();
  types.Add<PopupResultError>();
  types.Add<PopupSurvey>();
  types.Add<PopupTypeMap>();
  types.Add<ScreenComponentBackButton>();
  types.Add<ScreenComponentFreeLook>();
  types.Add<ScreenLoading>();
  types.Add<ScreenLoadingBlocker>();
  types.Add<ScreenLoadingFTUETutorial>();
  types.Add<ScreenLoadingMenu>();
  types.Add<ScreenOpener>();
  types.Add<ScreenTransitionBehaviour>();
  types.Add<ScreenTransitionManager>();
  types.Add<ScreenTypeMap>();
  types.Add<UIPanelBase>();
  types.Add<UIPanelGenericTabButtons>();
  types.Add<UIPanelOverlayNavigation>();
  types.Add<UiPanelTabDynamic>();
  types.Add<UiPopupGenericListItem>();
  types.Add<WatermarkTextureGenerator>();
  types.Add<IMenuDataManager>();
  types.Add<MenuDataManager>();
  types.Add<MenuDataManagerMock>();
  types.Add<IFTUEDataManager>();
  types.Add<FTUEDataManager>();
  types.Add<FTUEDataManagerMock>();
  types.Add<IQorServicesUIDataManager>();
  types.Add<QorServicesUIDataManager>();
  types.Add<QorServicesUIDataManagerMock>();
  types.Add<IWeaponSelectionUIDataManager>();
  types.Add<WeaponSelectionUIDataManager>();
  types.Add<WeaponSelectionUIDataManagerMock>();
  types.Add<IProgressionDataManager>();
  types.Add<ProgressionDataManager>();
  types.Add<ProgressionDataManagerMock>();
  types.Add<IHeroOverviewUIDataManager>();
  types.Add<HeroOverviewUIDataManager>();
  types.Add<HeroOverviewUIDataManagerMock>();
  types.Add<MenuQorServiceConnection>();
  types.Add<ScreenStart>();
  types.Add<ScreenNotification>();
  types.Add<ScreenOverlay>();
  types.Add<ScreenQueueSystem>();
  types.Add<UiMatchmakingPrompt>();
  types.Add<ScreenVideo>();
  types.Add<ScreenTermsAndConditions>();
  types.Add<ScreenBetaDisclaimer>();
  types.Add<ScreenBasicGameplayControls>();
  types.Add<ScreenWeaponTutorial>();
  types.Add<ScreenFTUENameInput>();
  types.Add<ScreenSponsors>();
  types.Add<ScreenCharacterPhysicalSetup>();
  types.Add<ScreenPlayerCustomization>();
  types.Add<ScreenMainMenu>();
  types.Add<UIPanelMainMenuPlayActions>();
  types.Add<UIPanelMainMenuNewsFeed>();
  types.Add<UIPanelMainMenuDynamicSlideshow>();
  types.Add<UIPanelMainMenuDynamicSlideshowBase>();
  types.Add<UIPanelMainMenuDynamicSlideshowLeaderboard>();
  types.Add<UIPanelMainMenuDynamicSlideshowPromo>();
  types.Add<ScreenPlayMenu>();
  types.Add<ArenaSelector>();
  types.Add<MenuCustomMatch>();
  types.Add<ScreenLeaderboard>();
  types.Add<UIPanelLeaderBoardsTopPlayers>();
  types.Add<NavGroupOptionMap>();
  types.Add<UiNavDropDown>();
  types.Add<UiNavGroup>();
  types.Add<UIPanelOverlayPartySystem>();
  types.Add<UiFriend>();
  types.Add<PopupInviteFriend>();
  types.Add<UiInvitePrompt>();
  types.Add<ScreenCharacterSelection>();
  types.Add<LocalizedEntries>();
  types.Add<PopupOptions>();
  types.Add<TabbedOptions>();
  types.Add<ScreenOptions>();
  types.Add<PopupControls>();
  types.Add<UIPanelOptions>();
  types.Add<UIPanelOptionsControls>();
  types.Add<UIPanelOptionsControlsHelp>();
  types.Add<UIPanelOptionsGameplay>();
  types.Add<UIPanelOptionsGraphics>();
  types.Add<UIPanelOptionsSounds>();
  types.Add<PostMatchFlowStateSequencesData>();
  types.Add<PostMatchScreen>();
  types.Add<PopupProgression>();
  types.Add<ScreenGenericUnlockReward>();
  types.Add<ScreenPostMatchPodium>();
  types.Add<ScreenPostMatchResults>();
  types.Add<ScreenPostMatchLobby>();
  types.Add<UiEndMatchFansInteractions>();
  types.Add<UIPanelPostMatchLobbyHonorSystem>();
  types.Add<UiPostMatchLobbyPlayerCard>();
  types.Add<UIProgressionBarItemContainer>();
  types.Add<UIProgressionLevelContainerBase>();
  types.Add<UIProgressionLevelUnlockInformation>();
  types.Add<UIProgressionPopupLevelContainer>();
  types.Add<UIProgressionWidgetLevelContainer>();
  types.Add<UIProgressionWidget>();
  types.Add<UIScoreDisplay>();
}

}  // namespace Zanter
