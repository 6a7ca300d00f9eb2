#include "client/ui/flow/screens/ScreenVideo.h"

#include "base/events/UIEvents.h"
#include "base/logging/Logs.h"
#include "client/ui/widgets/UiZanterVideoPlayer.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/object/Node.h"
#include "engine/render/Video.h"
#include "engine/type/Schema.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

void ScreenVideo::Describe(Schema<ScreenVideo>& schema) {
  using T = ScreenVideo;
  schema.Fields<&T::m_videoPlayer, &T::m_skipButton, &T::m_morvaneIntroClip, &T::m_onboardingIntroClip>();
}

void ScreenVideo::OnAwake(ZanterBehaviourRegister& rbr) {
  BaseScreen::OnAwake(rbr);
  EnableSkipping(false);
  m_videoPlayer->VideoPlayer()->m_ended.Add(Bind<&ScreenVideo::OnVideoFinishedEvent>(this));
}

void ScreenVideo::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  if (const auto* sequence = std::any_cast<VideoSequence>(&info)) m_currentVideoSequence = *sequence;
  m_videoPlayer->InitializeVideoPlayer(false, false);
  switch (m_currentVideoSequence) {
    case VideoSequence::None: return;
    case VideoSequence::MorvaneIntro: return PlayVideo(m_morvaneIntroClip);
    case VideoSequence::OnboardingIntro: PlayVideo(m_onboardingIntroClip); return EnableSkipping(true);
  }
  Logs::LogError(Logs::Cat::UI, "The video sequence to play is not found.");
}

void ScreenVideo::PlayVideo(Ref<VideoClip> clip) {
  EventsContainer::UI::FireVideoIsStarted();
  m_videoPlayer->PlayVideo(clip);
}

void ScreenVideo::EnableSkipping(bool enable) {
  m_skipButton->GetNode().SetActive(enable);
  m_skipButton->m_clicked.RemoveAllOf(this);
  if (enable) m_skipButton->m_clicked.Add(Bind<&ScreenVideo::SkipVideo>(this));
}

void ScreenVideo::SkipVideo() {
  m_videoPlayer->StopVideo();
  OnVideoFinishedEvent();
}

void ScreenVideo::OnVideoFinishedEvent() { EventsContainer::UI::FireVideoSequenceIsFinished(m_currentVideoSequence); }

}  // namespace Zanter
