#pragma once
#include "engine/object/Component.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

using namespace Engine;

/// Makes the button on the same node open another screen of the menu flow.
class GoToScreenOnClick : public Component {
public:
  ScreenType m_screen = ScreenType::MainMenu;

  /// Opens the screen if the menu flow allows it.
  void Go();
  static void Describe(Schema<GoToScreenOnClick>& schema);

private:
  void WhenWoken() override;
};

}  // namespace Zanter
