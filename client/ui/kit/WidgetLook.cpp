#include "client/ui/kit/WidgetLook.h"

#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/widgets/Widget.h"
#include "engine/type/Schema.h"

namespace Zanter {
namespace {

constexpr float LockedOpacity = 0.5f;

}  // namespace

void WidgetLook::WhenWoken() {
  m_widget = GetNode().Find<Widget>();
  m_group = GetNode().Find<Group>();
  if (!m_group) m_group = GetNode().Add<Group>();
}

void WidgetLook::EachLateFrame() {
  if (!m_widget) return;
  const bool isLocked = m_widget->m_locked;
  if (m_outline) m_outline->SetActive(Canvases::Of(GetWorld()).m_selection.Highlighted() == &GetNode());
  if (m_lock) m_lock->SetActive(isLocked);
  if (isLocked != std::exchange(m_looksLocked, isLocked)) m_group->m_opacity = isLocked ? LockedOpacity : 1;
}

void WidgetLook::Describe(Schema<WidgetLook>& schema) {
  schema.Optional<&WidgetLook::m_outline, &WidgetLook::m_lock>();
}

}  // namespace Zanter
