#pragma once
#include "engine/canvas/events/Handlers.h"
#include "engine/object/Component.h"
#include "shared/input/InputActionIds.h"

namespace Engine {
class Group;
class Image;
class Label;
class Widget;
}  // namespace Engine

namespace Tessaryn::Localization {
class LocalizedUIText;
}

// Additional components of the templates in content/Templates/Kit. docs/screens.md shows how to use them.
namespace Zanter {

using namespace Engine;
class ControllerGlyphs;

/// Sets the text of a template's label. A screen's file needs only one entry for it: `{ "type": "Caption", "line": 151
/// }`.
class Caption : public Component {
public:
  static void Describe(Schema<Caption>& schema);

private:
  void WhenLoaded() override;

  int32_t m_line = -1;
  Ref<Tessaryn::Localization::LocalizedUIText> m_caption;
};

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

/// Displays the key or pad button for an action on the device in use, according to the player's bindings. Hidden on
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
  std::optional<Element> m_shown;
};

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
