#pragma once
#include "engine/canvas/events/Handlers.h"
#include "engine/object/Component.h"

namespace Zanter {

using namespace Engine;

/// Makes its element a back button: a click does the same as the back input. If the class of the screen doesn't handle
/// the back input itself, BaseScreen::Back calls GoBack, which raises the event `back` of the screen's file.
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
