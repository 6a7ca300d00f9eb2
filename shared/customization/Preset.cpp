/*
 * Loads the parts of a preset in a routine and answers questions about slots and their parts.
 * RequestLoadParts starts LoadParts, which turns each referenced file into a part through LoadPart
 * and publishes the list only if it is complete. GetPart searches that published list, so it finds
 * nothing before then.
 */
#include "shared/customization/Preset.h"

#include "base/results/ZanterResult.h"
#include "base/settings/ParseValue.h"
#include "engine/canvas/drawing/Sprite.h"
#include "engine/world/World.h"
#include "shared/customization/BundleManager.h"

#include <algorithm>

namespace Zanter {

std::optional<Presets> Preset::GetPresetType(std::string_view text) {
  if (const std::optional<Presets> named = FromName<Presets>(text)) return named;
  // The number isn't checked against the enum: "3" gives Feet, while "9" gives a value without a
  // name, for which MaxAccessoriesByType returns 0.
  const auto number = ParseNumber<int32_t>(text);
  return number ? std::optional(Presets(*number)) : std::nullopt;
}

int Preset::MaxAccessoriesByType(Presets slot) {
  switch (slot) {
    case Presets::Head: return 4;
    case Presets::Body: return 6;
    case Presets::Hands: return 2;
    case Presets::Feet: return 2;
    // The sum of the four single slots: 4 + 6 + 2 + 2.
    case Presets::Full: return 14;
  }
  return 0;
}

std::vector<Parts> Preset::GetCompatiblePartTypes(Presets slot) {
  std::vector<Parts> types;
  for (const EnumNames::Entry& type : EnumNamesOf<Parts>()) {
    if (Part::IsPartCompatible(Parts(type.m_value), slot)) types.push_back(Parts(type.m_value));
  }
  return types;
}

// Parts

void Preset::RequestLoadParts(World& world) {
  // After a failed load both flags are false, so a later request tries again.
  if (m_partsLoading || m_partsLoaded) return;
  m_partsLoading = true;
  world.Run(LoadParts(world));
}

Ref<Part> Preset::LoadPart(Content& content, const std::string& path) {
  const Ref<Asset> loaded = BundleManager::LoadFile<Asset>(content, path);
  const Ref<Part> part = dynamic_cast<Part*>(loaded.Get());
  // Reports only an asset of the wrong type. If nothing was loaded, the cast gives null as well,
  // and null is returned without a message here.
  if (loaded && !part) {
    ZanterResult(ZanterResult::Code::Bundle_Error)
        .LogError(Logs::Cat::CCC, "invalid part {0}, object loaded is of type {1}", path, ClassName(*loaded));
  }
  return part;
}

Routine Preset::LoadParts(std::reference_wrapper<World> world) {
  auto reading = BundleManager::ReadFiles(world, m_PartsReference);
  co_await reading;
  Content& content = *world.get().Get<Content>();
  // Collected locally so that m_Parts never holds an incomplete set. With 3 references and 2
  // usable parts the sizes differ, and the 2 parts are dropped. A preset without references counts
  // as loaded.
  PartList parts;
  for (const std::string& path : m_PartsReference) {
    if (const Ref<Part> part = LoadPart(content, path)) parts.push_back(part);
  }
  m_partsLoading = false;
  m_partsLoaded = parts.size() == m_PartsReference.size();
  if (m_partsLoaded) m_Parts = std::move(parts);
  // Raised after a failure too, so listeners must ask IsPartLoaded. The flags and the list have to
  // be final before this line.
  OnPartsLoaded.Raise();
}

Ref<Part> Preset::GetPart(Parts type) const {
  const auto found = std::ranges::find(m_Parts, type, [](const Ref<Part>& part) { return part->m_Parts; });
  return found == m_Parts.end() ? nullptr : *found;
}

std::vector<std::string> Preset::GetDuplicateParts() const {
  std::vector<std::string> duplicates;
  for (auto first = m_PartsReference.begin(); first != m_PartsReference.end(); ++first) {
    std::copy_if(first + 1, m_PartsReference.end(), std::back_inserter(duplicates),
                 [&](const std::string& other) { return other == *first; });
  }
  return duplicates;
}

void Preset::RemoveDuplicateParts() {
  for (const std::string& duplicate : GetDuplicateParts()) {
    const auto found = std::ranges::find(m_PartsReference, duplicate);
    if (found != m_PartsReference.end()) m_PartsReference.erase(found);
  }
}

void Preset::Describe(Schema<Preset>& schema) {
  schema.Fields<&Preset::m_IsValidated, &Preset::m_PresetType, &Preset::m_PartsReference, &Preset::m_DisplayName,
                &Preset::m_AudioPresetOverrides, &Preset::m_ItemAdditionalVFXPresets, &Preset::m_ItemOverrideVFXPresets,
                &Preset::m_EditorToolSaveTimeStamp>();
  schema.Optional<&Preset::m_Icon>();
}

}  // namespace Zanter
