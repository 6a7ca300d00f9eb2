#include "client/ui/widgets/UIToggleableButtonIcon.h"

#include "base/logging/Logs.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/drawing/Sprite.h"
#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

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

}  // namespace Zanter
