#include "client/ui/flow/options/UIPanelOptions.h"

#include "engine/type/Schema.h"

namespace Zanter {

void UIPanelOptions::OnOpen() {
  m_handlers.Clear();
  UIPanelBase::OnOpen();
  SelectFirstSelectable();
}

void UIPanelOptions::OnClose() {
  m_handlers.Clear();
  UIPanelBase::OnClose();
}

void UIPanelOptions::Describe(Schema<UIPanelOptions>& schema) { schema.Fields<&UIPanelOptions::m_tabTitleLocId>(); }

}  // namespace Zanter
