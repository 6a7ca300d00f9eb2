#include "client/ui/widgets/UiZanterVideoPlayer.h"

#include "engine/canvas/drawing/Image.h"
#include "engine/render/Video.h"
#include "engine/type/Schema.h"

namespace Zanter {

void UiZanterVideoPlayer::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  SetupVideoPlayer(m_videoPlayer->m_clip);
}

void UiZanterVideoPlayer::SetupVideoPlayer(Ref<VideoClip> clip) {
  if (!clip) return;
  m_renderTexture = std::make_unique<Texture>(clip->Width(), clip->Height());
  m_videoPlayer->m_target = m_rawImage->m_texture = m_renderTexture.get();
}

void UiZanterVideoPlayer::InitializeVideoPlayer(bool playOnAwake, bool isLooping) {
  m_videoPlayer->m_playsOnWaking = playOnAwake;
  m_videoPlayer->m_loops = isLooping;
}

void UiZanterVideoPlayer::PlayVideo(Ref<VideoClip> clip) {
  SetupVideoPlayer(clip);
  m_videoPlayer->m_clip = clip;
  m_videoPlayer->Play();
}

void UiZanterVideoPlayer::StopVideo() { m_videoPlayer->Stop(); }

void UiZanterVideoPlayer::Describe(Schema<UiZanterVideoPlayer>& schema) {
  schema.Fields<&UiZanterVideoPlayer::m_videoPlayer, &UiZanterVideoPlayer::m_rawImage>();
}

}  // namespace Zanter
