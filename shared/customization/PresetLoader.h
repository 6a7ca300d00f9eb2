#pragma once
#include "engine/world/Routine.h"
#include "shared/customization/Preset.h"

namespace Zanter {

/// Loads one preset by its bundle id, and its parts if need be, in later frames. Subscribe first, then load.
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

  /// Whatever was being loaded before is forgotten.
  void Load(World& world, const std::string& bundleId, bool loadParts);
  void Unload();

  LoadState State() const { return m_State; }
  /// None before it is loaded, and when there is none.
  Ref<Zanter::Preset> Preset() const { return m_Preset; }

  // Each is raised once for a load, whether it succeeded or not; the second one only when parts were asked for.
  Event<> OnLoaded, OnPartsLoaded;

private:
  Routine LoadPreset(std::reference_wrapper<World> world, std::string bundleId, bool loadParts);
  void OnPresetLoaded(World& world, bool loadParts);
  void OnPresetPartsLoaded();

  LoadState m_State = LoadState::Unloaded;
  Ref<Zanter::Preset> m_Preset;
  Running m_loading;
};

}  // namespace Zanter
