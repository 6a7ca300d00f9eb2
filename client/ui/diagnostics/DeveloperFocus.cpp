#include "client/ui/diagnostics/DeveloperFocus.h"

#include "base/utils/Utils.h"
#include "engine/input/Input.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void DeveloperFocus::Describe(Schema<DeveloperFocus>& schema) { schema.Fields<&DeveloperFocus::m_takesKeys>(); }

void DeveloperFocus::WhenEnabled() {
  if (m_takesKeys) GetWorld().Get<Input>()->CaptureKeysAndMouse(true);
}

void DeveloperFocus::EachLateFrame() {
  Device& device = *GetWorld().Get<Device>();
  if (device.GetCursor() == Cursor::Free) return;
  m_gamesCursor = device.GetCursor();
  device.SetCursor(Cursor::Free);
}

void DeveloperFocus::WhenDisabled() {
  if (m_takesKeys) GetWorld().Get<Input>()->CaptureKeysAndMouse(false);
  if (m_gamesCursor) GetWorld().Get<Device>()->SetCursor(*std::exchange(m_gamesCursor, {}));
}

void NotInRetail::WhenWoken() {
  if (Utils::IsInRetail) GetNode().SetActive(false);
}

}  // namespace Zanter
