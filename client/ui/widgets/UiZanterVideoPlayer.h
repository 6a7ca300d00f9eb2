#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/render/Texture.h"
#include "engine/world/Routine.h"

namespace Engine {
class Image;
class VideoClip;
class VideoPlayer;
}  // namespace Engine

namespace Zanter {

/// Displays the picture of a video player on an image.
class UiZanterVideoPlayer : public UIBehaviour {
public:
  Ref<Engine::VideoPlayer> VideoPlayer() const { return m_videoPlayer; }
  void InitializeVideoPlayer(bool playOnAwake, bool isLooping);
  void PlayVideo(Ref<VideoClip> clip);
  void StopVideo();
  /// Replaces the texture by one with the size of the clip.
  void SetupVideoPlayer(Ref<VideoClip> clip);
  static void Describe(Schema<UiZanterVideoPlayer>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;

  Ref<Engine::VideoPlayer> m_videoPlayer;
  Ref<Image> m_rawImage;
  std::unique_ptr<Texture> m_renderTexture;
};

}  // namespace Zanter
