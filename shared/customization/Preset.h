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

/// The content of one slot, or of a complete outfit. The preset itself is small. Its parts, which contain the models,
/// are loaded on request and then stay loaded.
class Preset : public Bundle {
public:
  using PartList = std::vector<Ref<Part>>;

  Zanter::BundleType BundleType() const override { return BundleType::Preset; }

  /// Converts the name of a slot (case-sensitive) or its number. Returns nullopt for any other text.
  static std::optional<Presets> GetPresetType(std::string_view text);
  static bool IsPresetType(std::string_view text) { return FromName<Presets>(text).has_value(); }
  /// Maximum number of accessories in a preset for this slot.
  static int MaxAccessoriesByType(Presets slot);
  static std::vector<Parts> GetCompatiblePartTypes(Presets slot);

  /// Starts loading the parts, unless they are already loading or loaded. Raises OnPartsLoaded in a later frame.
  void RequestLoadParts(World& world);
  /// Returns whether all parts are loaded. False if any of them failed, because a preset is worn completely or not at
  /// all.
  bool IsPartLoaded() const { return m_partsLoaded; }
  /// Parts in the order of m_PartsReference. Empty until they are loaded.
  const PartList& GetParts() const { return m_Parts; }
  /// Returns the first part of this type, or null if there is none or the parts aren't loaded.
  Ref<Part> GetPart(Parts type) const;
  Event<> OnPartsLoaded;

  // For the editing tools: these find and remove references that occur more than once.
  std::vector<std::string> GetDuplicateParts() const;
  void RemoveDuplicateParts();

  Presets m_PresetType = Presets::Head;
  std::vector<std::string> m_PartsReference;  // file names of the parts
  Ref<Sprite> m_Icon;                         // icon in lists of items
  std::string m_DisplayName;
  std::vector<Ref<AudioPresetOverride>> m_AudioPresetOverrides;
  std::vector<Ref<AnimationEventVFXPreset>> m_ItemAdditionalVFXPresets;        // effects that the item adds
  std::vector<Ref<AnimationEventVFXPresetOverride>> m_ItemOverrideVFXPresets;  // effects that the item replaces
  int64_t m_EditorToolSaveTimeStamp = 0;                                       // set by the editing tool

  static void Describe(Schema<Preset>& schema);

private:
  Routine LoadParts(std::reference_wrapper<World> world);
  /// Logs an error and returns null if the part can't be loaded.
  static Ref<Part> LoadPart(Content& content, const std::string& path);

  bool m_partsLoading = false, m_partsLoaded = false;
  PartList m_Parts;
};

}  // namespace Zanter
