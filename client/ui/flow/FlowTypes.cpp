#include "client/ui/UiTypes.h"

#include "client/ui/flow/locker/LockerControllers.h"
#include "client/ui/flow/locker/Menu.h"
#include "client/ui/flow/locker/MenuStage.h"
#include "client/ui/flow/locker/PopupCharacterInformation.h"
#include "client/ui/flow/locker/PopupHeroOverview.h"
#include "client/ui/flow/locker/ScreenCareer.h"
#include "client/ui/flow/locker/ScreenCharacterSelection.h"
#include "client/ui/flow/locker/ScreenCharacterShopItem.h"
#include "client/ui/flow/locker/ScreenProfile.h"
#include "client/ui/flow/locker/ScreenShop.h"
#include "client/ui/flow/menus/ArenaSelector.h"
#include "client/ui/flow/menus/MenuCustomMatch.h"
#include "client/ui/flow/menus/ScreenMainMenu.h"
#include "client/ui/flow/menus/ScreenPlayMenu.h"
#include "client/ui/flow/menus/UIPanelMainMenuDynamicSlideshow.h"
#include "client/ui/flow/menus/UIPanelMainMenuNewsFeed.h"
#include "client/ui/flow/menus/UIPanelMainMenuPlayActions.h"
#include "client/ui/flow/models/HeroOverviewUIDataManager.h"
#include "client/ui/flow/models/MenuDataManager.h"
#include "client/ui/flow/models/ProgressionDataManager.h"
#include "client/ui/flow/models/QorServicesUIDataManager.h"
#include "client/ui/flow/models/WeaponSelectionUIDataManager.h"
#include "client/ui/flow/onboarding/FTUEDataManager.h"
#include "client/ui/flow/options/OptionsTools.h"
#include "client/ui/flow/options/PopupControls.h"
#include "client/ui/flow/options/PopupOptions.h"
#include "client/ui/flow/options/ScreenOptions.h"
#include "client/ui/flow/options/UIPanelOptions.h"
#include "client/ui/flow/options/UIPanelOptionsControls.h"
#include "client/ui/flow/options/UIPanelOptionsGameplay.h"
#include "client/ui/flow/options/UIPanelOptionsGraphics.h"
#include "client/ui/flow/options/UIPanelOptionsSounds.h"
#include "client/ui/flow/overlays/ScreenNotification.h"
#include "client/ui/flow/overlays/ScreenOverlay.h"
#include "client/ui/flow/overlays/ScreenQueueSystem.h"
#include "client/ui/flow/overlays/UiMatchmakingPrompt.h"
#include "client/ui/flow/postmatch/EndMatch.h"
#include "client/ui/flow/postmatch/PopupProgression.h"
#include "client/ui/flow/postmatch/PostMatchFlow.h"
#include "client/ui/flow/postmatch/PostMatchLobby.h"
#include "client/ui/flow/postmatch/PostMatchScreens.h"
#include "client/ui/flow/postmatch/ProgressionElements.h"
#include "client/ui/flow/postmatch/ScreenGenericUnlockReward.h"
#include "client/ui/flow/postmatch/UIProgressionWidget.h"
#include "client/ui/flow/screens/BackAction.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/flow/screens/GameplayPopup.h"
#include "client/ui/flow/screens/GoToScreenOnClick.h"
#include "client/ui/flow/screens/MenuQorServiceConnection.h"
#include "client/ui/flow/screens/OpenHyperlink.h"
#include "client/ui/flow/screens/Panels.h"
#include "client/ui/flow/screens/PopupAnimatedOverlay.h"
#include "client/ui/flow/screens/PopupGeneric.h"
#include "client/ui/flow/screens/PopupGenericList.h"
#include "client/ui/flow/screens/PopupModal.h"
#include "client/ui/flow/screens/PopupModalConfirmation.h"
#include "client/ui/flow/screens/PopupObjective.h"
#include "client/ui/flow/screens/PopupResultError.h"
#include "client/ui/flow/screens/PopupSurvey.h"
#include "client/ui/flow/screens/ScreenComponents.h"
#include "client/ui/flow/screens/ScreenLoading.h"
#include "client/ui/flow/screens/ScreenLoadingBlocker.h"
#include "client/ui/flow/screens/ScreenLoadingFTUETutorial.h"
#include "client/ui/flow/screens/ScreenLoadingMenu.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/flow/screens/ScreenMaps.h"
#include "client/ui/flow/screens/ScreenStart.h"
#include "client/ui/flow/screens/ScreenTransitionManager.h"
#include "client/ui/flow/screens/ScreenVideo.h"
#include "client/ui/flow/screens/SimpleScreens.h"
#include "client/ui/flow/screens/TabPanels.h"
#include "client/ui/flow/screens/Watermark.h"
#include "client/ui/flow/social/PopupInviteFriend.h"
#include "client/ui/flow/social/ScreenLeaderboard.h"
#include "client/ui/flow/social/UIPanelOverlayPartySystem.h"
#include "client/ui/flow/social/UiInvitePrompt.h"
#include "client/ui/flow/social/UiNavGroup.h"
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
