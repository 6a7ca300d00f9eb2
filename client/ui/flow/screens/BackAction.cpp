#include "client/ui/flow/screens/BackAction.h"

#include "client/ui/flow/screens/BaseScreen.h"
#include "engine/canvas/core/Group.h"
#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

bool BackAction::GoBack() {
  const bool canGoBack = m_back.Count() > 0 && Group::TakesInput(GetNode());
  if (canGoBack) m_back.Raise();
  return canGoBack;
}

void BackAction::WhenClicked(const PointerEvent&) {
  const Ref<BaseScreen> screen = GetNode().Find<BaseScreen>(In::Parents);
  if (screen && Group::TakesInput(GetNode())) screen->BackWithSound();
}

void BackAction::Describe(Schema<BackAction>& schema) { schema.Fields<&BackAction::m_back>(); }

}  // namespace Zanter
