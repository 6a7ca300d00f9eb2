#include "client/ui/widgets/DisplayWidgets.h"

#include "base/logging/Logs.h"
#include "engine/canvas/core/Rect.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/drawing/Sprite.h"
#include "engine/canvas/text/Label.h"
#include "engine/device/Device.h"
#include "engine/render/Video.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

// UiRotatingText

void UiRotatingText::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1);
  m_cloneTextComponent = GetWorld().Instantiate(m_textComponent, {.m_parent = &m_textComponent->GetNode()});
  m_cloneTextComponent->SetEnabled(false);
  Rect& clone = *Rect::Of(m_cloneTextComponent->GetNode());
  clone.Fill();
  clone.m_fitWidth = false;
}

/// Also called when the text changes, for example with the language.
void UiRotatingText::Reset() {
  Rect& text = *Rect::Of(m_textComponent->GetNode());
  m_textWidth = text.Size().x;
  m_shouldScroll = m_textWidth > Rect::Of(GetNode())->Size().x;
  m_scrollPosition = text.m_offset.x = 0;
  m_cloneTextComponent->SetText(m_textComponent->Text());
  m_cloneTextComponent->SetEnabled(m_shouldScroll);
  Rect::Of(m_cloneTextComponent->GetNode())->m_offset = {m_textWidth + m_loopGapWidth, 0};
}

void UiRotatingText::OnUpdate(float deltatime) {
  Rect& text = *Rect::Of(m_textComponent->GetNode());
  if (Abs(text.Size().x - m_textWidth) > 0.5f) Reset();
  if (!m_shouldScroll) return;
  text.m_offset.x = -m_scrollPosition;
  m_scrollPosition = std::fmod(m_scrollPosition + m_scrollSpeed * 10 * deltatime, Max(m_textWidth + m_loopGapWidth, 1));
}

void UiRotatingText::Describe(Schema<UiRotatingText>& schema) {
  schema.Fields<&UiRotatingText::m_textComponent, &UiRotatingText::m_scrollSpeed, &UiRotatingText::m_loopGapWidth>();
}

// UiZanterVideoPlayer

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

// RaycastMaskFilter

bool RaycastMaskFilter::Refuses(Vec2 pixel) const {
  const bool hasColours = m_MaskTexture && m_MaskTexture->GetFormat() == Texture::Format::Colours;
  if (m_pixels.empty() && hasColours) m_pixels = m_MaskTexture->Pixels();
  if (m_pixels.empty()) {
    Logs::LogError(Logs::Cat::UI,
                   "Mask texture not readable. In the texture import settings look for the Advanced settings - "
                   "read/write should be there.");
    Destroy(const_cast<RaycastMaskFilter&>(*this));
    return true;
  }
  const Rect& rect = *Rect::Of(GetNode());
  const Area& inside = rect.Inside();
  const Vec2 at = rect.FromScreen(pixel).value_or(Vec2());
  const int width = m_MaskTexture->Width(), height = m_MaskTexture->Height();
  const auto texel = [&](int axis, int count) {
    return std::min(int(InverseLerp(inside.m_min[axis], inside.m_max[axis], at[axis]) * float(count)), count - 1);
  };
  return m_pixels.at(size_t((height - 1 - texel(1, height)) * width + texel(0, width)) * 4 + 3) == 0;
}

void RaycastMaskFilter::Describe(Schema<RaycastMaskFilter>& schema) {
  schema.Fields<&RaycastMaskFilter::m_MaskTexture>();
}

// Switches

void UIToggleableButtonIcon::OnStart() {
  m_ImageToToggle = GetNode().Find<Image>();
  if (!m_ImageToToggle) {
    return Logs::LogError(Logs::Cat::UI,
                          "UIToggleableButton must be assigned to an object with a valid image component");
  }
  m_IsToggled = false;
  m_ImageToToggle->m_sprite = m_ToggledOffSprite;
}

void UIToggleableButtonIcon::SwitchImageToState(bool on) {
  if (std::exchange(m_IsToggled, on) == on || !m_ImageToToggle) return;
  m_ImageToToggle->m_sprite = on ? m_ToggledOnSprite : m_ToggledOffSprite;
}

void UIToggleableButtonIcon::Describe(Schema<UIToggleableButtonIcon>& schema) {
  schema.Fields<&UIToggleableButtonIcon::m_ToggledOnSprite, &UIToggleableButtonIcon::m_ToggledOffSprite>();
  schema.Calls<&UIToggleableButtonIcon::SwitchImageToState>();
}

void DynamicObject::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  SetOption(0);
}

void DynamicObject::SetOption(int index) {
  for (size_t i = 0; i < Options.size(); ++i) Options[i]->SetActive(int(i) == index);
}

void DynamicObject::Describe(Schema<DynamicObject>& schema) {
  schema.Fields<&DynamicObject::Options>().Calls<&DynamicObject::SetOption>();
}

// CopyToClipboard

void CopyToClipboard::WhenEnabled() {
  UIBehaviour::WhenEnabled();
  if (!m_Text) m_Text = GetNode().Find<Label>();
}

void CopyToClipboard::OnClick() { GetWorld().Get<Device>()->SetClipboard(m_Text->Text()); }

void CopyToClipboard::Describe(Schema<CopyToClipboard>& schema) {
  schema.Optional<&CopyToClipboard::m_Text>().Calls<&CopyToClipboard::OnClick>();
}

}  // namespace Zanter
