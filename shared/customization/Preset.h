#pragma once
#include "engine/event/Event.h"
#include "shared/customization/Part.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace Engine {
class Content;
class Routine;
class Sprite;
class World;
}  // namespace Engine

namespace Zanter {

class AnimationEventVFXPreset;
class AnimationEventVFXPresetOverride;

/// What fills one slot of a skater's looks, or all of them. It is small; its parts, with their models, are loaded when
/// somebody asks for them, and stay.
class Preset : public Bundle {
public:
  using PartList = std::vector<Ref<Part>>;

  Zanter::BundleType BundleType() const override { return BundleType::Preset; }

  /// Of a name, exactly as it is written, or of a number.
  static std::optional<Presets> GetPresetType(std::string_view text);
  static bool IsPresetType(std::string_view text) { return FromName<Presets>(text).has_value(); }
  /// How many accessories a preset of that slot may hold.
  static int MaxAccessoriesByType(Presets slot);
  static std::vector<Parts> GetCompatiblePartTypes(Presets slot);

  /// Begins to load the parts, unless that was done before. OnPartsLoaded tells the end, in a later frame.
  void RequestLoadParts(World& world);
  /// False also when one of them couldn't be loaded: a preset is worn as a whole or not at all.
  bool IsPartLoaded() const { return m_partsLoaded; }
  /// In the order of the references. Empty before loading.
  const PartList& GetParts() const { return m_Parts; }
  /// The first of that kind; none when it isn't there or isn't loaded.
  Ref<Part> GetPart(Parts type) const;
  Event<> OnPartsLoaded;

  // For the tools with which presets are made: references that stand there more than once, one entry for each pair.
  std::vector<std::string> GetDuplicateParts() const;
  void RemoveDuplicateParts();

  Presets m_PresetType = Presets::Head;
  std::vector<std::string> m_PartsReference;  // the files of its parts
  Ref<Sprite> m_Icon;                         // in lists of items
  std::string m_DisplayName;
  std::vector<Ref<AudioPresetOverride>> m_AudioPresetOverrides;
  std::vector<Ref<AnimationEventVFXPreset>> m_ItemAdditionalVFXPresets;        // effects that come with it
  std::vector<Ref<AnimationEventVFXPresetOverride>> m_ItemOverrideVFXPresets;  // and those that it replaces
  int64_t m_EditorToolSaveTimeStamp = 0;                                       // of the tool with which it was made

  static void Describe(Schema<Preset>& schema);

private:
  Routine LoadParts(std::reference_wrapper<World> world);
  /// None, and an error line, when there is no such part.
  static Ref<Part> LoadPart(Content& content, const std::string& path);

  bool m_partsLoading = false, m_partsLoaded = false;
  PartList m_Parts;
};

}  // namespace Zanter
