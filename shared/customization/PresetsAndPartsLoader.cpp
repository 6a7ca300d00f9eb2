/*
 * Runs one PresetLoader for each id and counts those that have finished. The last one triggers the
 * collection of the results and the common event.
 */
#include "shared/customization/PresetsAndPartsLoader.h"

namespace Zanter {

void PresetsAndPartsLoader::Load(World& world, const std::vector<std::string>& bundleIds) {
  Unload();
  m_State = LoadState::Loading;
  for (const std::string& id : bundleIds) {
    auto& loader = m_PresetLoaders.emplace_back(std::make_unique<PresetLoader>());
    loader->OnPartsLoaded.Add(Bind<&PresetsAndPartsLoader::OnPresetLoaded>(this));
    loader->Load(world, id, true);
  }
}

void PresetsAndPartsLoader::OnPresetLoaded() {
  // Failed loads count too, since they also raise OnPartsLoaded. With 5 ids, the first four calls
  // return here.
  if (++m_LoadedCount < m_PresetLoaders.size()) return;
  m_State = LoadState::Loaded;
  // Collecting only now keeps the order of the ids, whichever load finished first. One failure
  // sets LoadFailed, but the other presets are still collected.
  for (const auto& loader : m_PresetLoaders) {
    if (loader->State() == PresetLoader::LoadState::PresetPartsLoaded) {
      m_Presets.push_back(loader->Preset());
    } else {
      m_State = LoadState::LoadFailed;
    }
  }
  OnPresetsAndPartsLoaded.Raise();
}

void PresetsAndPartsLoader::Unload() {
  m_State = LoadState::Unloaded;
  m_PresetLoaders.clear();
  m_LoadedCount = 0;
  m_Presets.clear();
}

}  // namespace Zanter
