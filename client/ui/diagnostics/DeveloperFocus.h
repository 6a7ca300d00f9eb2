#pragma once
#include "engine/device/Device.h"
#include "engine/object/Component.h"

#include <optional>

namespace Zanter {
using namespace Engine;

/// Component on a developer's window. While the window is open, the mouse cursor is visible and free, even if the game
/// has locked it.
class DeveloperFocus : public Component {
public:
  explicit DeveloperFocus(bool takesKeys = false) : m_takesKeys(takesKeys) {}
  static void Describe(Schema<DeveloperFocus>& schema);

private:
  void WhenEnabled() override;
  void EachLateFrame() override;
  void WhenDisabled() override;

  bool m_takesKeys;  // if true, the game receives no keys or mouse buttons
  std::optional<Cursor> m_gamesCursor;
};

/// Deactivates its node, and with it all children, in the retail build.
class NotInRetail : public Component {
  void WhenWoken() override;
};

}  // namespace Zanter
