#pragma once
#include "engine/object/Component.h"

namespace Zanter {

using namespace Engine;

/// Keeps an element selected while its screen is in front, on all devices: the last selected element, or else the
/// screen's first selectable element.
class KeepSelection : public Component {
public:
  static constexpr int Order = 100;  // runs after the widgets, because they may react to an empty selection

private:
  void EachLateFrame() override;

  Ref<Node> m_last;
};

}  // namespace Zanter
