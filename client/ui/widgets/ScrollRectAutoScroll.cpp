#include "client/ui/widgets/ScrollRectAutoScroll.h"

#include "client/game/input/devices/ZanterInputManager.h"
#include "client/game/startup/boot/Main.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/canvas/events/Selection.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void ScrollRectAutoScroll::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, true, 1000);
  m_scrollRect = GetNode().Find<ScrollView>();
}

void ScrollRectAutoScroll::ScrollToSelected() {
  if (!m_scrollRect || !GetSelection().Get()) return;
  const auto selectables = m_scrollRect->m_content->GetNode().FindAll<Widget>(In::Children, With::ActiveOnly);
  const auto selected = std::ranges::find(selectables, GetSelection().Get()->Find<Widget>());
  if (selected == selectables.end() || selectables.size() < 2) return;
  m_scrollRect->SetPosition({0, 1 - float(selected - selectables.begin()) / float(selectables.size() - 1)});
}

void ScrollRectAutoScroll::OnUpdate(float) {
  const Ref<Node>& selected = GetSelection().Get();
  if (!selected || !m_contentPanel || !Main::Instance || !GetWorld().Get<ZanterInputManager>()->IsGamepadActive())
    return;
  RectTransform* item = RectTransform::Of(*selected);
  if (!item || m_lastSelectedOption == item) return;
  m_lastSelectedOption = item;
  if (m_scrollRect && selected->IsWithin(m_contentPanel->GetNode())) m_scrollRect->ScrollTo(*item);
}

void ScrollRectAutoScroll::Describe(Schema<ScrollRectAutoScroll>& schema) {
  schema.Optional<&ScrollRectAutoScroll::m_contentPanel>();
}

}  // namespace Zanter
