#pragma once
#include "shared/customization/PresetLoader.h"

#include <memory>

namespace Zanter {

/// Loads all presets that a skater wears, including their parts, and raises one event when all of them are finished.
class PresetsAndPartsLoader {
public:
  enum class LoadState : int32_t { Unloaded, Loading, Loaded, LoadFailed };

  PresetsAndPartsLoader() = default;
  // Copies start in the unloaded state.
  PresetsAndPartsLoader(const PresetsAndPartsLoader&) {}
  PresetsAndPartsLoader& operator=(const PresetsAndPartsLoader&) { return *this; }

  /// Raises no event if the list is empty.
  void Load(World& world, const std::vector<std::string>& bundleIds);
  void Unload();

  /// LoadFailed if at least one preset couldn't be loaded.
  LoadState State() const { return m_State; }
  /// The presets that were loaded successfully, in the order of their ids. Empty until all are finished.
  const std::vector<Ref<Preset>>& GetPresets() const { return m_Presets; }

  Event<> OnPresetsAndPartsLoaded;

private:
  void OnPresetLoaded();

  LoadState m_State = LoadState::Unloaded;
  std::vector<std::unique_ptr<PresetLoader>> m_PresetLoaders;  // one loader for each id
  size_t m_LoadedCount = 0;
  std::vector<Ref<Preset>> m_Presets;
};

}  // namespace Zanter
