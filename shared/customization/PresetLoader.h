#pragma once
#include "engine/world/Routine.h"
#include "shared/customization/Preset.h"

namespace Zanter {

/// Loads a preset (an outfit, or the content of one of its slots) by its bundle id, and optionally its parts, without
/// blocking the frame. Subscribe to the events before calling Load.
class PresetLoader : public Object {
public:
  enum class LoadState : int32_t {
    Unloaded,
    PresetLoading,
    PresetLoaded,
    PresetLoadFailed,
    PresetPartsLoading,
    PresetPartsLoaded,
    PResetPartsLoadFailed,
  };

  ~PresetLoader() override { Unload(); }

  /// Cancels the previous load, if any.
  void Load(World& world, const std::string& bundleId, bool loadParts);
  void Unload();

  LoadState State() const { return m_State; }
  /// Null until the preset is loaded, and if it doesn't exist.
  Ref<Zanter::Preset> Preset() const { return m_Preset; }

  // Each event is raised once per load, even if it failed. OnPartsLoaded is raised only if parts were requested.
  Event<> OnLoaded, OnPartsLoaded;

private:
  Routine LoadPreset(std::reference_wrapper<World> world, std::string bundleId, bool loadParts);
  void OnPresetLoaded(World& world, bool loadParts);
  void OnPresetPartsLoaded();

  LoadState m_State = LoadState::Unloaded;
  Ref<Zanter::Preset> m_Preset;
  RoutineHandle m_loading;
};

}  // namespace Zanter
