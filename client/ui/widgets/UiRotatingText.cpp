#include "client/ui/widgets/UiRotatingText.h"

#include "engine/canvas/core/RectTransform.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void UiRotatingText::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1);
  m_cloneTextComponent = GetWorld().Instantiate(m_textComponent, {.m_parent = &m_textComponent->GetNode()});
  m_cloneTextComponent->SetEnabled(false);
  RectTransform& clone = *RectTransform::Of(m_cloneTextComponent->GetNode());
  clone.Fill();
  clone.m_fitWidth = false;
}

/// Also called when the text changes, for example with the language.
void UiRotatingText::Reset() {
  RectTransform& text = *RectTransform::Of(m_textComponent->GetNode());
  m_textWidth = text.Size().x;
  m_shouldScroll = m_textWidth > RectTransform::Of(GetNode())->Size().x;
  m_scrollPosition = text.m_offset.x = 0;
  m_cloneTextComponent->SetText(m_textComponent->Text());
  m_cloneTextComponent->SetEnabled(m_shouldScroll);
  RectTransform::Of(m_cloneTextComponent->GetNode())->m_offset = {m_textWidth + m_loopGapWidth, 0};
}

void UiRotatingText::OnUpdate(float deltatime) {
  RectTransform& text = *RectTransform::Of(m_textComponent->GetNode());
  if (Abs(text.Size().x - m_textWidth) > 0.5f) Reset();
  if (!m_shouldScroll) return;
  text.m_offset.x = -m_scrollPosition;
  m_scrollPosition = std::fmod(m_scrollPosition + m_scrollSpeed * 10 * deltatime, Max(m_textWidth + m_loopGapWidth, 1));
}

void UiRotatingText::Describe(Schema<UiRotatingText>& schema) {
  schema.Fields<&UiRotatingText::m_textComponent, &UiRotatingText::m_scrollSpeed, &UiRotatingText::m_loopGapWidth>();
}

}  // namespace Zanter
