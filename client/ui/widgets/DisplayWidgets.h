#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/events/Handlers.h"
#include "engine/data/Bytes.h"
#include "engine/render/Texture.h"
#include "engine/world/Routine.h"

namespace Engine {
class Image;
class Label;
class Rect;
class Sprite;
class VideoClip;
class VideoPlayer;
}  // namespace Engine

namespace Zanter {

/// A marquee: a text that is wider than this element runs through it without end. The text hangs on the left edge.
class UiRotatingText : public UIBehaviour {
public:
  static void Describe(Schema<UiRotatingText>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void Reset();

  Ref<Label> m_textComponent;
  float m_scrollSpeed = 5;          // tens of units in a second
  float m_loopGapWidth = 50;        // units
  Ref<Label> m_cloneTextComponent;  // follows the text, and fills the gap that it leaves
  bool m_shouldScroll = false;
  float m_scrollPosition = 0;
  float m_textWidth = -1;
};

/// Shows what a video player plays on an image.
class UiZanterVideoPlayer : public UIBehaviour {
public:
  Ref<Engine::VideoPlayer> VideoPlayer() const { return m_videoPlayer; }
  void InitializeVideoPlayer(bool playOnAwake, bool isLooping);
  void PlayVideo(Ref<VideoClip> clip);
  void StopVideo();
  /// Replaces the texture by one of the clip's size.
  void SetupVideoPlayer(Ref<VideoClip> clip);
  static void Describe(Schema<UiZanterVideoPlayer>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;

  Ref<Engine::VideoPlayer> m_videoPlayer;
  Ref<Image> m_rawImage;
  std::unique_ptr<Texture> m_renderTexture;
};

/// Lets the pointer through wherever a texture, stretched over the element, is fully transparent.
class RaycastMaskFilter : public UIBehaviour, public IRefuse {
public:
  bool Refuses(Vec2 pixel) const override;
  static void Describe(Schema<RaycastMaskFilter>& schema);

private:
  Ref<Texture> m_MaskTexture;
  mutable Buffer m_pixels;  // read at the first question
};

/// Shows one of two sprites on the image beside it. It starts with off.
class UIToggleableButtonIcon : public UIBehaviour {
public:
  bool IsToggled() const { return m_IsToggled; }
  void SwitchImageToState(bool on);
  static void Describe(Schema<UIToggleableButtonIcon>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnStart() override;

  bool m_IsToggled = false;
  Ref<Image> m_ImageToToggle;
  Ref<Sprite> m_ToggledOnSprite, m_ToggledOffSprite;
};

/// Shows one of several nodes, at first the first.
class DynamicObject : public UIBehaviour {
public:
  /// An index outside the list shows none.
  void SetOption(int index);
  static void Describe(Schema<DynamicObject>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;

  std::vector<Ref<Node>> Options;
};

class CopyToClipboard : public UIBehaviour {
public:
  void OnClick();
  static void Describe(Schema<CopyToClipboard>& schema);

private:
  void WhenEnabled() override;

  Ref<Label> m_Text;  // none: the one beside it
};

}  // namespace Zanter
