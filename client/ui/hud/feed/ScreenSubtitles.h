#pragma once
#include "base/events/UIEvents.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/text/Label.h"
#include "engine/world/Routine.h"

namespace Zanter {

/// Card that shows one part of a spoken line.
class UiSubtitle : public UIBehaviour {
public:
  static constexpr const char* ANIM_PARAM_PLAY_ANIMATION = "PlayAnimation";

  /// The card closes after `duration` seconds.
  void SetText(const std::string& text, float duration);
  /// Starts the closing animation.
  void HideSubtitle();
  void OnOutAnimCompleted() { GetNode().SetActive(false); }
  static void Describe(Schema<UiSubtitle>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000); }
  void OnUpdate(float deltatime) override;

  Ref<Animator> m_animator;
  Ref<Label> m_txtSubtitle;
  Ref<Node> m_backdrop;  // hidden while the text is empty
  float m_counter = 0;   // seconds left
  bool m_updateTimer = false;
};

/// Shows the announcer's lines as subtitles, one card after the other. The screen is open during matches, if the player
/// has subtitles switched on.
class ScreenSubtitles : public BaseScreen {
public:
  static constexpr float WORDS_PER_SECOND = 2, MIN_TIME_ON_SCREEN = 3, SUBTITLE_BUFFER_TIMEOUT = 1;
  static constexpr size_t MAX_LINES_ON_SCREEN = 2, MAX_CHARACTERS_PER_LINE = 70;

  /// Splits a text into cards. A new card begins only at a line break in the text, so a long paragraph can fill more
  /// than MAX_LINES_ON_SCREEN lines. The last card may be empty.
  static std::vector<std::string> SplitIntoCards(std::string_view text);
  static float GetSubtitleDuration(std::string_view text);
  static int WordCount(std::string_view text);

  bool IsFocus() const override { return false; }
  bool SelectFirstSelectable() override { return ClearSelection(); }
  static void Describe(Schema<ScreenSubtitles>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  // Passes the back input on to the HUD below, so that the player can still open the menu.
  bool BackInternal() override { return false; }
  void RegisterEvents() override {
    m_subscriptions.Add<&ScreenSubtitles::OnSubtitle>(EventsContainer::UI::SubtitleEvent, this);
  }
  void UnregisterEvents() override { m_subscriptions.Clear(); }
  void OnSubtitle(const std::string& text);
  Routine Show(std::vector<std::string> cards);

  Ref<UiSubtitle> m_subtitleTemplate, m_subtitle;
  Ref<Node> m_subtitleContainer;
  HubSubscriptions m_subscriptions;
  RoutineHandle m_showing;
};

}  // namespace Zanter
