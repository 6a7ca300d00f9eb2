/*
 * Each `Configure` reads the bound value of one slot and writes it to the target, and does nothing
 * visible while there is no target.
 */
#include "client/game/ui_toolkit/binders/GraphicBinders.h"

namespace Velk::Corvale::Orvix {

void ColorToGraphicBinder::Configure(int index) {
  if (m_target) m_target->m_tint = ReadColor(index);
}

void FloatToImageFillBinder::Configure(int index) {
  if (m_target) m_target->m_fill = Lerp(0, 1, ReadFloat(index));
}

void SpriteToImageBinder::Configure(int index) {
  // Unlike the texture below, the sprite is assigned without a null check.
  if (m_target) m_target->m_sprite = Read(&ISpriteReturn::GetSpriteValue, index);
}

void TextureToRawImageBinder::Configure(int index) {
  const Ref<Texture> texture = Read(&ITextureReturn::GetTextureValue, index);
  if (m_target && texture) m_target->m_texture = texture;
}

void UIGradientBinder::Configure(int index) {
  if (m_target) index == 0 ? m_target->SetColor1(ReadColor(index)) : m_target->SetColor2(ReadColor(index));
}

std::vector<TypeDefinition> UIGradientBinder::GetSupportedTypeDefinitions() const {
  return {Slot<Colour>("Color1"), Slot<Colour>("Color2")};
}

void BoolPlayTweenBinder::Configure(int index) {
  // False neither stops nor rewinds a tween that is already playing.
  if (m_target && ReadBool(index)) m_playBackwards ? m_target->PlayBackward() : m_target->PlayForward();
}

void BoolPlayTweenBinder::Describe(Schema<BoolPlayTweenBinder>& s) {
  DescribeTarget(s, "uiTweenBase");
  s.Fields<&BoolPlayTweenBinder::m_playBackwards>();
}

void FloatToAnimProviderTime::Configure(int index) {
  const float value = ReadFloat(index);
  // The value is remembered even without a target, so `Show` can apply it later. With a duration
  // of 2, a value of 0.25 sets the time to 0.5.
  if (std::exchange(m_previousValue, value) != value) Show();
}

void FloatToAnimProviderTime::Show() const {
  if (m_target) m_target->SetTime(m_target->GetDuration() * m_previousValue);
}

}  // namespace Velk::Corvale::Orvix
