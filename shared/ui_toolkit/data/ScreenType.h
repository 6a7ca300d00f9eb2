#pragma once
#include <cstdint>

namespace Zanter {

/// Higher layers cover lower ones.
enum class ScreenLayer : int32_t { Main, Overlay, Popup, Notification, Loading };

/// Analytics report these names.
enum class ScreenType : int32_t {
  None,
  MainMenu,
  PlayMenu,
  QorServiceConnection,
  DebugMatchConfigMenu,
  CustomMatch,
  FriendInvite,
  Generic,
  Control,
  PostMatchPodium,
  Loading,
  Hud,
  LoadingBlocker,
  Profile,
  Options,
  Gyms,
  PopupSounds,
  Shop,
  Video,
  CharacterPhysicalSetup,
  QueueSystem,
  Start,
  ZanterResultError,
  PlayerCustomization,
  TouchControl,
  Subtitles,
  CharacterShopItem,
  Career,
  Leaderboard,
  LoadingMenu,
  PostMatchLobby,
  PopupGenericList,
  PostMatchFansProgression,
  Sponsor,
  PopupJiraCreator,
  FTUE_TermsAndConditions,
  FTUE_BetaDisclaimer,
  FTUE_BasicGameplayControls,
  PostMatchResults,
  PopupProgression,
  GenericUnlockReward,
  WeaponTutorial,
  FTUE_NameInput,
  PopupObjective,
  PopupAnimatedOverlay,
  PopupModal,
  CharacterSelection,
  Scoreboard,
  CharacterInformation,
  PostMatchScoreboard,
  LoadingFTUETutorial,
  PopupModalConfirmation,
  HeroOverview,
  Survey,
  Overlay = 100,
  Notification = 101,
};

}  // namespace Zanter
