#pragma once
#include "engine/canvas/drawing/Sprite.h"
#include "engine/input/InputMap.h"

#include <map>

namespace Engine {
struct Controller;
}

namespace Zanter {

using namespace Engine;

/// Icons for the buttons and sticks of gamepads. A gamepad is identified by its model id (Controller::m_model). If an
/// entry is missing, its glyph is null.
class ControllerGlyphs : public Asset {
public:
  struct GlyphEntry {
    std::string elementIdentifierName;  // only for authors
    Element elementIdentifierId = Element::None;
    Ref<Sprite> glyph;
    Ref<Sprite> glyphPos, glyphNeg;  // images for one direction of an axis

    Ref<Sprite> GetGlyph(AxisRange range) const;
    static void Describe(Schema<GlyphEntry>& schema);
  };

  struct ControllerEntry {
    std::string joystickName;  // only for authors
    std::string joystick;      // the model id
    std::vector<GlyphEntry> glyphs;
    std::map<Element, const GlyphEntry*> m_glyphEntries;

    void UpdateGlyphListing();
    Ref<Sprite> GetGlyph(Element element, AxisRange range) const;
    static void Describe(Schema<ControllerEntry>& schema);
  };

  static inline Ref<ControllerGlyphs> Instance;
  void Init() { Instance = this; }
  static void UpdateControllerEntryListing();
  /// Selects the glyphs of a gamepad. For an unknown one the selection stays the same, or becomes the default gamepad's
  /// if there is none.
  static void UpdateControllerEntry(const std::string& model);
  /// Returns the icon for a button or an axis of the selected gamepad.
  static Ref<Sprite> GetGlyph(Element element, AxisRange range);

  /// Selects the gamepad and returns the icon for a binding on it.
  Ref<Sprite> GlyphFor(const Controller& pad, const InputBinding& binding);

  static void Describe(Schema<ControllerGlyphs>& schema);

private:
  void Select(const std::string& model);

  std::string m_defaultjoystick;
  std::vector<ControllerEntry> m_controllers;
  std::map<std::string, ControllerEntry*> m_controllerEntries;
  ControllerEntry* m_controllerEntry = nullptr;
};

}  // namespace Zanter
