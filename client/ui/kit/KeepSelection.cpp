#include "client/ui/kit/KeepSelection.h"

#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/canvas/core/CanvasSearch.h"
#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/canvas/widgets/Widget.h"

namespace Zanter {
namespace {

bool CanReach(const Node* node) {
  const RectTransform* transform = node && node->IsActive() ? RectTransform::Of(*node) : nullptr;
  return transform && CanvasSearch::IsInReach(*transform);
}

bool IsPopup(const BaseScreen& screen) {
  return ScreenManager::Get() && ScreenManager::Get()->GetScreenOnLayer(ScreenLayer::Popup).Get() == &screen;
}

}  // namespace

void KeepSelection::EachLateFrame() {
  Selection& selection = Canvases::Of(GetWorld()).m_selection;
  const Ref<Node> selected = selection.Get();
  if (selected && selected->IsWithin(GetNode())) {
    m_last = selected;
    return;
  }
  const Ref<BaseScreen> screen = GetNode().Find<BaseScreen>();
  if (!screen || screen->IsClosing()) return;
  // During a long frame, the screen below may have taken the selection before the popup covered it.
  if (selected && (!IsPopup(*screen) || CanReach(selected.Get()))) return;
  if (CanReach(m_last.Get())) selection.Select(m_last.Get());
  const Ref<Widget> first = screen->FirstSelectableSelected();
  if (selection.Get() == selected && first && CanReach(&first->GetNode())) selection.Select(&first->GetNode());
  // Both may be scrolled out of view. An element behind the popup must not stay selected, because keys would press it.
  if (selection.Get() == selected) selection.Select(nullptr);
}

}  // namespace Zanter
