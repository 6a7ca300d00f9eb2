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

// What the templates in content/Templates/Kit need beyond the widgets themselves. docs/screens.md shows their use.
namespace Zanter {

using namespace Engine;
class ControllerGlyphs;

/// Lets a screen's file give a template its line in one entry: `{ "type": "Caption", "line": 151 }`.
class Caption : public Component {
public:
  static void Describe(Schema<Caption>& schema);

private:
  void WhenLoaded() override;

  int32_t m_line = -1;
  Ref<Tessaryn::Localization::LocalizedUIText> m_caption;
};

/// Shows the state of the widget beside it: an outline while it is highlighted; dim, perhaps with a lock, while locked.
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

/// Shows what does an action on the device in use: a key cap or a pad's button, and nothing to fingers. It follows the
/// player's own bindings.
class ActionHint : public Component {
public:
  InputActionIds::Action m_action = InputActionIds::MenuA;
  bool m_negative = false;  // the key for the other side of an axis
  static void Describe(Schema<ActionHint>& schema);

private:
  void EachLateFrame() override;

  Ref<ControllerGlyphs> m_glyphs;
  Ref<Node> m_key;
  Ref<Label> m_keyName;
  Ref<Image> m_glyph;
  std::optional<Element> m_shown;
};

/// Keeps something selected on its screen while that is in front, whatever the device: what was selected last, else the
/// screen's first selectable.
class KeepSelection : public Component {
public:
  static constexpr int Order = 100;  // after widgets, which may mind that nothing is selected

private:
  void EachLateFrame() override;

  Ref<Node> m_last;
};

}  // namespace Zanter
