#pragma once
#include "engine/device/Device.h"
#include "engine/object/Component.h"

#include <optional>

namespace Zanter {
using namespace Engine;

/// On a developer's window: while it is open the cursor is free, whatever the game wants.
class DeveloperFocus : public Component {
public:
  explicit DeveloperFocus(bool takesKeys = false) : m_takesKeys(takesKeys) {}
  static void Describe(Schema<DeveloperFocus>& schema);

private:
  void WhenEnabled() override;
  void EachLateFrame() override;
  void WhenDisabled() override;

  bool m_takesKeys;  // and no key or mouse button reaches the game
  std::optional<Cursor> m_gamesCursor;
};

/// Keeps what is below its node out of the players' build.
class NotInRetail : public Component {
  void WhenWoken() override;
};

}  // namespace Zanter
