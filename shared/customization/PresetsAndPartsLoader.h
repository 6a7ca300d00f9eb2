#pragma once
#include "shared/customization/PresetLoader.h"

#include <memory>

namespace Zanter {

/// Loads all presets that a skater wears, with their parts, and tells once when that is over.
class PresetsAndPartsLoader {
public:
  enum class LoadState : int32_t { Unloaded, Loading, Loaded, LoadFailed };

  PresetsAndPartsLoader() = default;
  // A copy hasn't loaded anything.
  PresetsAndPartsLoader(const PresetsAndPartsLoader&) {}
  PresetsAndPartsLoader& operator=(const PresetsAndPartsLoader&) { return *this; }

  /// Without ids there is nothing to tell, so nothing is told.
  void Load(World& world, const std::vector<std::string>& bundleIds);
  void Unload();

  /// LoadFailed when one of them is missing.
  LoadState State() const { return m_State; }
  /// Those that could be loaded, in the order of their ids. Empty before the end.
  const std::vector<Ref<Preset>>& GetPresets() const { return m_Presets; }

  Event<> OnPresetsAndPartsLoaded;

private:
  void OnPresetLoaded();

  LoadState m_State = LoadState::Unloaded;
  std::vector<std::unique_ptr<PresetLoader>> m_PresetLoaders;  // one for each id
  size_t m_LoadedCount = 0;
  std::vector<Ref<Preset>> m_Presets;
};

}  // namespace Zanter
