#pragma once
#include "client/ui/flow/screens/SimpleScreens.h"

namespace Engine {
class VideoClip;
}

namespace Zanter {

class UiZanterVideoPlayer;
class ZanterButton;

enum class VideoSequence : int32_t { None, MorvaneIntro, OnboardingIntro };

/// Plays the VideoSequence given in `info`, and raises hub events when the video starts and ends. It doesn't close
/// itself.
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
