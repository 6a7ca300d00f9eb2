#pragma once
#include "engine/object/Node.h"

namespace Zanter {
using namespace Engine;

/// The root of the menu scene, which holds the stage behind the menus. It vanishes while there is an arena: both would
/// be in one place.
class Menu : public Component {
public:
  static void Describe(Schema<Menu>& schema);

private:
  void EachFrame() override;

  Ref<Node> m_Stage;
};

}  // namespace Zanter
