#pragma once
#include "engine/object/Component.h"

namespace Engine {
class Group;
class Widget;
}  // namespace Engine

namespace Zanter {

using namespace Engine;

/// Displays the state of the widget on the same node. Highlighted widgets have an outline; locked ones are dimmed and
/// can have a lock icon.
class WidgetLook : public Component {
public:
  static void Describe(Schema<WidgetLook>& schema);

private:
  void WhenWoken() override;
  void EachLateFrame() override;

  Ref<Node> m_outline, m_lock;
  Ref<Widget> m_widget;
  Ref<Group> m_group;
  bool m_looksLocked = false;
};

}  // namespace Zanter
