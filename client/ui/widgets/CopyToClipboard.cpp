#include "client/ui/widgets/CopyToClipboard.h"

#include "engine/canvas/text/Label.h"
#include "engine/device/Device.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void CopyToClipboard::WhenEnabled() {
  UIBehaviour::WhenEnabled();
  if (!m_Text) m_Text = GetNode().Find<Label>();
}

void CopyToClipboard::OnClick() { GetWorld().Get<Device>()->SetClipboard(m_Text->Text()); }

void CopyToClipboard::Describe(Schema<CopyToClipboard>& schema) {
  schema.Optional<&CopyToClipboard::m_Text>().Calls<&CopyToClipboard::OnClick>();
}

}  // namespace Zanter
