#include "client/game/input/devices/ControllerGlyphs.h"

#include "engine/input/Input.h"
#include "engine/type/Schema.h"

namespace Zanter {

Ref<Sprite> ControllerGlyphs::GlyphEntry::GetGlyph(AxisRange range) const {
  switch (range) {
    case AxisRange::Full: return glyph;
    case AxisRange::Positive: return glyphPos ? glyphPos : glyph;
    case AxisRange::Negative: return glyphNeg ? glyphNeg : glyph;
  }
  return {};
}

void ControllerGlyphs::ControllerEntry::UpdateGlyphListing() {
  m_glyphEntries.clear();
  for (const GlyphEntry& entry : glyphs) m_glyphEntries.try_emplace(entry.elementIdentifierId, &entry);
}

Ref<Sprite> ControllerGlyphs::ControllerEntry::GetGlyph(Element element, AxisRange range) const {
  const auto found = m_glyphEntries.find(element);
  return found != m_glyphEntries.end() ? found->second->GetGlyph(range) : nullptr;
}

void ControllerGlyphs::UpdateControllerEntryListing() {
  if (!Instance) return;
  Instance->m_controllerEntries.clear();
  for (ControllerEntry& entry : Instance->m_controllers) {
    if (!entry.joystick.empty()) Instance->m_controllerEntries.try_emplace(entry.joystick, &entry);
  }
}

void ControllerGlyphs::Select(const std::string& model) {
  const auto found = m_controllerEntries.find(model);
  if (found == m_controllerEntries.end()) return;
  m_controllerEntry = found->second;
  m_controllerEntry->UpdateGlyphListing();
}

void ControllerGlyphs::UpdateControllerEntry(const std::string& model) {
  if (!Instance) return;
  Instance->Select(model);
  if (!Instance->m_controllerEntry) Instance->Select(Instance->m_defaultjoystick);
}

Ref<Sprite> ControllerGlyphs::GetGlyph(Element element, AxisRange range) {
  return Instance && Instance->m_controllerEntry ? Instance->m_controllerEntry->GetGlyph(element, range) : nullptr;
}

Ref<Sprite> ControllerGlyphs::GlyphFor(const Controller& pad, const InputBinding& binding) {
  Init();
  UpdateControllerEntryListing();
  UpdateControllerEntry(pad.m_model);
  return GetGlyph(binding.m_element, binding.m_range);
}

void ControllerGlyphs::GlyphEntry::Describe(Schema<GlyphEntry>& schema) {
  using T = GlyphEntry;
  schema.Fields<&T::elementIdentifierName, &T::elementIdentifierId, &T::glyph, &T::glyphPos, &T::glyphNeg>();
}

void ControllerGlyphs::ControllerEntry::Describe(Schema<ControllerEntry>& schema) {
  schema.Fields<&ControllerEntry::joystickName, &ControllerEntry::joystick, &ControllerEntry::glyphs>();
}

void ControllerGlyphs::Describe(Schema<ControllerGlyphs>& schema) {
  schema.Fields<&ControllerGlyphs::m_defaultjoystick, &ControllerGlyphs::m_controllers>();
}

}  // namespace Zanter
