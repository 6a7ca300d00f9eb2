#include "client/game/ui_toolkit/states/BaseButtonClick.h"

#include "engine/canvas/text/Label.h"
#include "engine/device/Device.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Velk::Corvale::Orvix {

bool IsBackKeyPress(const InputEvent& event) {
  return event.m_kind == InputKind::Change && event.m_element == Element::Escape && event.m_value != 0 &&
         !event.m_repeated;
}

void BaseButtonClick::WhenReleased(const PointerEvent& event) {
  if (!m_ignoreDragClicks || !IsActive() || event.m_kind != PointerEvent::Kind::Release) return;
  if ((event.m_position - m_dragStartPosition).Length() < m_dragDeltaThreshold) OnButtonClick(event.m_position);
}

void BaseButtonClick::WhenClicked(const PointerEvent& event) {
  if (!m_ignoreDragClicks && IsActive()) OnButtonClick(event.m_position);
}

void BaseButtonClick::Describe(Schema<BaseButtonClick>& s) { s.Fields<&BaseButtonClick::m_ignoreDragClicks>(); }

void UIOpenHyperlink::OnButtonClick(Vec2 pixel) {
  const Ref<Label> text = m_text ? m_text : GetNode().Find<Label>();
  const std::string link = text ? text->LinkAt(pixel) : "";
  if (!link.empty()) GetWorld().Get<Device>()->OpenAddress(link);
}

void UIOpenHyperlink::Describe(Schema<UIOpenHyperlink>& s) { s.Optional<&UIOpenHyperlink::m_text>(); }

}  // namespace Velk::Corvale::Orvix
