#pragma once
#include "engine/object/Component.h"
#include "shared/input/InputActionIds.h"

namespace Engine {
class Image;
class Label;
}  // namespace Engine

namespace Zanter {

using namespace Engine;

class ControllerGlyphs;

/// Displays the key or gamepad button for an action on the device in use, according to the player's bindings. Hidden on
/// touch screens.
class ActionHint : public Component {
public:
  InputActionIds::Action m_action = InputActionIds::MenuA;
  bool m_negative = false;  // whether to show the key for the negative direction of an axis
  static void Describe(Schema<ActionHint>& schema);

private:
  void EachLateFrame() override;

  Ref<ControllerGlyphs> m_glyphs;
  Ref<Node> m_key;
  Ref<Label> m_keyName;
  Ref<Image> m_glyph;
  Ref<Node> m_caption;  // hidden together with the key, because a tap on it does nothing; may be null
  std::optional<Element> m_shown;
};

}  // namespace Zanter
