#include "client/ui/widgets/ItemLists.h"

#include "client/ui/flow/screens/BaseScreen.h"
#include "engine/canvas/events/Selection.h"

namespace Zanter {

void LayerSelectable::WhenSelected() {
  m_selected = true;
  Selected.Raise(&GetNode());
}

void LayerSelectable::WhenDeselected() {
  if (IsActive()) m_selected = false;
}

/// An item loses the selection when it is deactivated. This restores it, unless another element is selected now.
void LayerSelectable::WhenEnabled() {
  UIBehaviour::WhenEnabled();
  if (std::exchange(m_selected, false) && m_selectable && !GetSelection().Get()) {
    GetSelection().Select(&m_selectable->GetNode());
  }
}

void LayerSelectable::Describe(Schema<LayerSelectable>& schema) { schema.Fields<&LayerSelectable::m_selectable>(); }

void LayerSelectionManager::AddLayerSelection(const Component& item) {
  if (!m_screen->FirstSelectableSelected()) m_screen->SetFirstSelectableSelected(item.GetNode().Find<Widget>());
  item.GetNode().Find<LayerSelectable>()->Selected.Add(Bind<&LayerSelectionManager::OnSelected>(this));
}

void LayerSelectionManager::OnSelected(Ref<Node> item) {
  if (IsEnabled()) Selected.Raise(item);
}

void LayerSelectionManager::Describe(Schema<LayerSelectionManager>& schema) {
  schema.Fields<&LayerSelectionManager::m_screen>();
}

}  // namespace Zanter
