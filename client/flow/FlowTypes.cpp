/*
 * Adds the types of the client's flow to the engine's type registry: scene roots, screens, popups,
 * panels and the data managers behind them. It is one long run of calls on the registry it is
 * given, and it keeps no state of its own. A new type needs a line here and its header among the
 * includes. The blank lines part it roughly into general building blocks, then data managers with
 * the screens around sign-in and first steps, then the main menu, options, social and post-match
 * parts.
 */
#include "client/ClientTypes.h"
#include "client/flow/locker/LockerControllers.h"
#include "client/flow/locker/LockerScreens.h"
#include "client/flow/locker/MenuStage.h"
#include "client/flow/menus/MainMenuPanels.h"
#include "client/flow/menus/MenuCustomMatch.h"
#include "client/flow/menus/MenuScreens.h"
#include "client/flow/menus/ScreenPlayMenu.h"
#include "client/flow/models/HeroOverviewUIDataManager.h"
#include "client/flow/models/MenuDataManager.h"
#include "client/flow/models/ProgressionDataManager.h"
#include "client/flow/models/QorServicesUIDataManager.h"
#include "client/flow/models/WeaponSelectionUIDataManager.h"
#include "client/flow/onboarding/FTUEDataManager.h"
#include "client/flow/options/OptionsPanels.h"
#include "client/flow/options/OptionsScreens.h"
#include "client/flow/options/PopupOptions.h"
#include "client/flow/overlays/MatchmakingPrompts.h"
#include "client/flow/overlays/OverlayScreens.h"
#include "client/flow/postmatch/PostMatchFlow.h"
#include "client/flow/postmatch/PostMatchLobby.h"
#include "client/flow/postmatch/PostMatchScreens.h"
#include "client/flow/postmatch/ProgressionScreens.h"
#include "client/flow/roots/EndMatch.h"
#include "client/flow/roots/LoadingCover.h"
#include "client/flow/roots/Menu.h"
#include "client/flow/screens/GameplayPopups.h"
#include "client/flow/screens/LoadingScreens.h"
#include "client/flow/screens/Popups.h"
#include "client/flow/screens/ScreenComponents.h"
#include "client/flow/screens/ScreenManager.h"
#include "client/flow/screens/SimpleScreens.h"
#include "client/flow/screens/StartScreens.h"
#include "client/flow/screens/TabPanels.h"
#include "client/flow/screens/Watermark.h"
#include "client/flow/social/Invitations.h"
#include "client/flow/social/Leaderboard.h"
#include "client/flow/social/PartyPanel.h"
#include "client/online/progression/HeroOverviewTemplate.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddFlowTypes(Engine::Types& types) {
  // Named once for the whole list. The blank lines below are for readers only and start no new
  // module.
  types.Module("Flow");
  types.Add<EndMatch>();
  types.Add<LoadingCover>();
  types.Add<LoadingCover_Basic>();
  types.Add<Menu>();
  types.Add<UiSetupBase>();
  // This type and UiPanelSceneRenderTexture list their fields in their own Describe methods, in
  // MenuStage.cpp. A field added there needs no change here, but a new class does.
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
  // The general pieces that screens and popups are made of start here. Bases are added in their
  // own right beside the concrete types, so adding a derived type doesn't replace the line of its
  // base.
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

  // The data managers come in threes: the interface, the real one and the mock. There are six such
  // sets, up to HeroOverviewUIDataManagerMock. Each of the three is a type of its own and has its
  // own line, so a new manager of this kind takes three.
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
  // From here on there are single types again, without an interface or a mock beside them.
  types.Add<HeroOverviewConfiguration>();
  types.Add<HeroOverviewTemplate>();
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

  // The main menu comes first in this group, with its play actions, news and slideshow, then the
  // ways into a match, the leaderboard and the social panels.
  types.Add<ScreenMainMenu>();
  types.Add<UIPanelMainMenuPlayActions>();
  types.Add<UIPanelMainMenuNewsFeed>();
  types.Add<UIPanelMainMenuDynamicSlideshow>();
  // The base stands among the kinds of slideshow here and not ahead of them, so the list isn't
  // sorted by inheritance. Don't read the order as saying which class derives from which.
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
  // The options: the popup and the screen that hold them, and a panel for each of the subjects,
  // controls, gameplay, graphics and sounds.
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
  // What follows a match: the sequences of its flow, then its screens, its setups and the
  // progression widgets that show levels.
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
  types.Add<UiPostMatchSetupBase>();
  types.Add<UiPostMatchSetupLobby>();
  types.Add<UiPostMatchSetupPodium>();
  types.Add<UIProgressionBarItemContainer>();
  // The level containers are again added one by one, the base as well as those for the popup and
  // the widget.
  types.Add<UIProgressionLevelContainerBase>();
  types.Add<UIProgressionLevelUnlockInformation>();
  types.Add<UIProgressionPopupLevelContainer>();
  types.Add<UIProgressionWidgetLevelContainer>();
  types.Add<UIProgressionWidget>();
  types.Add<UIScoreDisplay>();
}

}  // namespace Zanter
