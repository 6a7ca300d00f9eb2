#pragma once
#include "engine/canvas/drawing/Sprite.h"
#include "engine/input/InputMap.h"

#include <map>

namespace Engine {
struct Controller;
}

namespace Zanter {

using namespace Engine;

/// The pictures of pads' buttons and sticks. A pad is known by its model id (Controller::m_model). Whatever is missing
/// gives no glyph.
class ControllerGlyphs : public Asset {
public:
  struct GlyphEntry {
    std::string elementIdentifierName;  // for authors
    Element elementIdentifierId = Element::None;
    Ref<Sprite> glyph;
    Ref<Sprite> glyphPos, glyphNeg;  // for one side of an axis

    Ref<Sprite> GetGlyph(AxisRange range) const;
    static void Describe(Schema<GlyphEntry>& schema);
  };

  struct ControllerEntry {
    std::string joystickName;  // for authors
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
  /// Selects that pad's glyphs. An unknown pad leaves the selection; without any, the default pad's are taken.
  static void UpdateControllerEntry(const std::string& model);
  /// Of the selected pad.
  static Ref<Sprite> GetGlyph(Element element, AxisRange range);

  /// All four steps: what shows this binding on that pad.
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
