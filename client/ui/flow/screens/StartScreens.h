#pragma once
#include "client/game/audio/presets/AudioPreset.h"
#include "client/ui/flow/screens/SimpleScreens.h"

namespace Engine {
class Label;
class VideoClip;
struct InputEvent;
}  // namespace Engine

namespace Zanter {

class UiZanterVideoPlayer;
class ZanterButton;

/// The first screen. Signs the player in once each time it opens. If a popup is open that says why the player was
/// signed out, or asks whether to quit, it waits until the popup is closed.
class MenuQorServiceConnection : public SimpleScreen {
private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnUpdate(float deltatime) override;
  bool BackInternal() override;

  bool m_hasAsked = false;
};

/// The "Press start" screen. Its argument is a CompletionCallback, whose owner closes the screen. It can't be left
/// during maintenance of the services.
class ScreenStart : public SimpleScreen {
public:
  using CompletionCallback = Call<void()>;

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  bool SelectFirstSelectable() override { return false; }
  Ref<ZanterButton> BtnStart() const { return m_btnStart; }
  static void Describe(Schema<ScreenStart>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void RegisterEvents() override;
  void UnregisterEvents() override;
  void OnInputUISubmit(int) { TryExitTheScreen(); }
  void OnKey(const InputEvent& event);
  void OnMaintenanceEndedEvent() { ShowMaintenance(false); }
  void ShowMaintenance(bool isInMaintenance);
  void TryExitTheScreen();

  CompletionCallback onCompleteCallback;
  bool m_isInMaintenanceMode = false;
  bool m_spaceWentDown = false;  // whether the space key was pressed in this frame
  Ref<Label> m_ctaTXT;
  Ref<ZanterButton> m_btnStart;
  MultiSoundEvent m_startButtonPressed;
};

enum class VideoSequence : int32_t { None, MorvaneIntro, OnboardingIntro };

/// Plays the VideoSequence given as its argument, and raises hub events when the video starts and ends. It doesn't
/// close itself.
class ScreenVideo : public SimpleScreen {
public:
  using VideoSequence = Zanter::VideoSequence;

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  bool SelectFirstSelectable() override { return ClearSelection(); }
  static void Describe(Schema<ScreenVideo>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void EnableSkipping(bool enable);
  void PlayVideo(Ref<VideoClip> clip);
  void SkipVideo();
  void OnVideoFinishedEvent();

  Ref<UiZanterVideoPlayer> m_videoPlayer;
  Ref<ZanterButton> m_skipButton;
  Ref<VideoClip> m_morvaneIntroClip, m_onboardingIntroClip;
  VideoSequence m_currentVideoSequence = VideoSequence::None;
};

}  // namespace Zanter
