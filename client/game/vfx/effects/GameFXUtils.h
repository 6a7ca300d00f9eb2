#pragma once
#include "client/game/vfx/effects/GameFXPooler.h"

namespace Engine {
class Content;
}

namespace Zanter {

class GlobalConfigsAsset;
struct EventVFXPreset;

struct GameFXUtils {
  /// Returns the effect component on the root node of the preset's template, or null if there is none.
  static Ref<ZanterFXBase> EffectOf(const EventVFXPreset& preset);
  /// Returns whether the pool exists after the call. If `poolSize` is negative, the size from the preset is used.
  static bool InitVfxPool(GameFXPooler& pooler, const EventVFXPreset& preset, int poolSize = -1);
  /// Creates pools for all presets in `AnimationEventVFXPresets/`, and for impact effects.
  static void InitVfxPools(GameFXPooler& pooler, Content& content, const GlobalConfigsAsset& configs);
};

}  // namespace Zanter
