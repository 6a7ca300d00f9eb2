#pragma once
#include "base/events/EventsContainer.h"

#include <cstdint>
#include <string>

namespace Zanter {

class AnimatedPopupGameModeEffect;
class BaseScreen;
class PopupGameModeEffect;
struct GameModeStoryTextEvent;
enum class WidgetType : int32_t;
enum class ScreenType : int32_t;
enum class AbilityTags : uint32_t;
enum class VideoSequence : int32_t;

/// Requests and notifications between the game and its screens.
struct EventsContainer::UI {
  static inline HubEvent<BaseScreen*> ScreenOpened;
  static void FireScreenOpened(BaseScreen* screen) { ScreenOpened.Fire(screen); }
  static inline HubEvent<BaseScreen*> ScreenClosed;
  static void FireScreenClosed(BaseScreen* screen) { ScreenClosed.Fire(screen); }
  static inline HubEvent<int32_t> ActiveControllerChanged;
  static void FireActiveControllerChanged(int32_t controller) { ActiveControllerChanged.Fire(controller); }
  static inline HubEvent<> DisplayPlayerCard;
  static void FireDisplayPlayerCard() { DisplayPlayerCard.Fire(); }
  static inline HubEvent<> VideoIsStarted;
  static void FireVideoIsStarted() { VideoIsStarted.Fire(); }
  static inline HubEvent<VideoSequence> VideoSequenceIsFinished;
  static void FireVideoSequenceIsFinished(VideoSequence sequenceVideo) { VideoSequenceIsFinished.Fire(sequenceVideo); }
  static inline HubEvent<> EndMatchFansStartAnimation;
  static void FireEndMatchFansStartAnimation() { EndMatchFansStartAnimation.Fire(); }
  static inline HubEvent<> EndMatchFansAnimationFinished;
  static void FireEndMatchFansAnimationFinished() { EndMatchFansAnimationFinished.Fire(); }
  static inline HubEvent<> ProgressionAnimationStart;
  static void FireProgressionAnimationStart() { ProgressionAnimationStart.Fire(); }
  static inline HubEvent<> ProgressionAnimationFinished;
  static void FireProgressionAnimationFinished() { ProgressionAnimationFinished.Fire(); }
  static inline HubEvent<const std::string&> SubtitleEvent;
  static void FireSubtitleEvent(const std::string& subtitleTxt) { SubtitleEvent.Fire(subtitleTxt); }
  static inline HubEvent<ScreenType, bool, float> UpdateUIScreenVisibility;
  static void FireUpdateUIScreenVisibility(ScreenType screenType, bool setVisible, float fadeTime) {
    UpdateUIScreenVisibility.Fire(screenType, setVisible, fadeTime);
  }
  static inline HubEvent<WidgetType, bool> UpdateUIWidgetVisibility;
  static void FireUpdateUIWidgetVisibility(WidgetType widgetType, bool setVisible) {
    UpdateUIWidgetVisibility.Fire(widgetType, setVisible);
  }
  static inline HubEvent<const PopupGameModeEffect*> PopupEvent;
  static void FirePopupEvent(const PopupGameModeEffect* popupData) { PopupEvent.Fire(popupData); }
  static inline HubEvent<const AnimatedPopupGameModeEffect*> AnimatedPopupEvent;
  static void FireAnimatedPopupEvent(const AnimatedPopupGameModeEffect* popupData) {
    AnimatedPopupEvent.Fire(popupData);
  }
  static inline HubEvent<int32_t> HideAnimatedPopup;
  static void FireHideAnimatedPopup(int32_t popupId) { HideAnimatedPopup.Fire(popupId); }
  static inline HubEvent<> MenuConfirm;
  static void FireMenuConfirm() { MenuConfirm.Fire(); }
  static inline HubEvent<> MenuCancel;
  static void FireMenuCancel() { MenuCancel.Fire(); }
  static inline HubEvent<> MenuSelect;
  static void FireMenuSelect() { MenuSelect.Fire(); }
  static inline HubEvent<int32_t> SpecificSoundRequest;
  static void FireSpecificSoundRequest(int32_t specificSoundID) { SpecificSoundRequest.Fire(specificSoundID); }
  static inline HubEvent<bool, AbilityTags> OnAbilityToggled;
  static void FireToggleAbilityStatusForLocalPlayer(bool active, AbilityTags ability) {
    OnAbilityToggled.Fire(active, ability);
  }
  static inline HubEvent<const GameModeStoryTextEvent&, int32_t> GameModeStoryTextEventRequested;
  static void FireGameModeStoryTextEventRequested(const GameModeStoryTextEvent& gameModeStoryTextEvent,
                                                  int32_t teamId) {
    GameModeStoryTextEventRequested.Fire(gameModeStoryTextEvent, teamId);
  }
  static inline HubEvent<bool> GameModeStoryTextEventVisibilityChanged;
  static void FireGameModeStoryTextEventVisibilityChanged(bool isVisible) {
    GameModeStoryTextEventVisibilityChanged.Fire(isVisible);
  }
  static inline HubEvent<int32_t, int32_t> TutorialObjectiveUpdated;
  static void FireTutorialObjectiveUpdated(int32_t objectiveID, int32_t currentCount) {
    TutorialObjectiveUpdated.Fire(objectiveID, currentCount);
  }
  static inline HubEvent<int32_t> TutorialObjectiveCompleted;
  static void FireTutorialObjectiveCompleted(int32_t objectiveID) { TutorialObjectiveCompleted.Fire(objectiveID); }
};

}  // namespace Zanter
