/*
 * Loads one preset and, on request, its parts, with m_State recording how far it has come. Load
 * starts a routine that waits for the preset and passes it to OnPresetLoaded, which raises
 * OnLoaded and asks the preset for its parts. The preset's own event then leads to
 * OnPresetPartsLoaded, which sets the final state.
 */
#include "shared/customization/PresetLoader.h"

#include "engine/world/World.h"
#include "shared/customization/BundleManager.h"

namespace Zanter {

void PresetLoader::Load(World& world, const std::string& bundleId, bool loadParts) {
  Unload();
  m_State = LoadState::PresetLoading;
  m_loading = world.Run(LoadPreset(world, bundleId, loadParts));
}

Routine PresetLoader::LoadPreset(std::reference_wrapper<World> world, std::string bundleId, bool loadParts) {
  const Ref<PresetLoader> self = this;
  const auto preset = std::make_shared<Ref<Zanter::Preset>>();
  auto loading = BundleManager::LoadAsync<Zanter::Preset>(world, bundleId, preset);
  co_await loading;
  if (!self) co_return;
  m_Preset = *preset;
  OnPresetLoaded(world, loadParts);
}

/// Listeners may destroy this loader or start another load. In the latter case m_State has changed after the event.
void PresetLoader::OnPresetLoaded(World& world, bool loadParts) {
  const Ref<PresetLoader> self = this;
  m_State = m_Preset ? LoadState::PresetLoaded : LoadState::PresetLoadFailed;
  OnLoaded.Raise();
  if (!self || !loadParts) return;

  // Without a preset there are no parts to wait for, but the event is still raised because
  // PresetsAndPartsLoader counts on it.
  if (m_State == LoadState::PresetLoadFailed) return OnPartsLoaded.Raise();
  // Also ends here if a listener called Unload, which has cleared m_Preset.
  if (m_State != LoadState::PresetLoaded) return;
  // If the parts are already there, RequestLoadParts would return without raising an event, and
  // this loader would wait forever.
  if (m_Preset->IsPartLoaded()) {
    m_State = LoadState::PresetPartsLoaded;
    return OnPartsLoaded.Raise();
  }
  m_State = LoadState::PresetPartsLoading;
  m_Preset->OnPartsLoaded.Add(Bind<&PresetLoader::OnPresetPartsLoaded>(this));
  m_Preset->RequestLoadParts(world);
}

void PresetLoader::OnPresetPartsLoaded() {
  if (m_State != LoadState::PresetPartsLoading) return;  // another listener has called Unload
  m_Preset->OnPartsLoaded.RemoveAllOf(this);
  m_State = m_Preset->IsPartLoaded() ? LoadState::PresetPartsLoaded : LoadState::PResetPartsLoadFailed;
  OnPartsLoaded.Raise();
}

void PresetLoader::Unload() {
  m_loading.Stop();
  // Must come before m_Preset is cleared, or the binding to this loader could no longer be
  // removed. Listeners of the loader's own events stay subscribed.
  if (m_Preset) m_Preset->OnPartsLoaded.RemoveAllOf(this);
  m_Preset = {};
  m_State = LoadState::Unloaded;
}

}  // namespace Zanter
