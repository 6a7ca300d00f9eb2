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

/// Scrolls a text in a loop if it is wider than its element. The text must be anchored to the left edge.
class UiRotatingText : public UIBehaviour {
public:
  static void Describe(Schema<UiRotatingText>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void Reset();

  Ref<Label> m_textComponent;
  float m_scrollSpeed = 5;          // in tens of units per second
  float m_loopGapWidth = 50;        // gap between two repetitions, in units
  Ref<Label> m_cloneTextComponent;  // copy of the text that follows it
  bool m_shouldScroll = false;
  float m_scrollPosition = 0;
  float m_textWidth = -1;
};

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

/// Ignores pointer events at positions where a texture, stretched over the element, is fully transparent.
class RaycastMaskFilter : public UIBehaviour, public IRefuse {
public:
  bool Refuses(Vec2 pixel) const override;
  static void Describe(Schema<RaycastMaskFilter>& schema);

private:
  Ref<Texture> m_MaskTexture;
  mutable Buffer m_pixels;  // loaded when first needed
};

/// Shows one of two sprites on the image on the same node. Initially off.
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

/// Shows one of several nodes. Initially the first.
class DynamicObject : public UIBehaviour {
public:
  /// Hides all nodes if the index is out of range.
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

  Ref<Label> m_Text;  // if null, the label on the same node is used
};

}  // namespace Zanter
