#pragma once
#include "engine/canvas/events/Handlers.h"
#include "engine/object/Component.h"

namespace Zanter {

using namespace Engine;

/// Makes a click on its element go back from the screen, exactly like the back input. `back` defines where it leads if
/// the screen's class doesn't handle the back input; BaseScreen::Back then calls GoBack.
class BackAction : public Component, public IPress {
public:
  /// Returns false if `back` isn't set, or if the element takes no input at present.
  bool GoBack();
  static void Describe(Schema<BackAction>& schema);

private:
  void WhenClicked(const PointerEvent&) override;

  Event<> m_back;
};

}  // namespace Zanter
