#pragma once
#include "client/game/vfx/effects/GameFXPooler.h"

namespace Engine {
class Content;
}

namespace Zanter {

class GlobalConfigsAsset;
struct EventVFXPreset;

struct GameFXUtils {
  /// The effect on the top node of the preset's template, or none.
  static Ref<ZanterFXBase> EffectOf(const EventVFXPreset& preset);
  /// True when the pool exists afterwards. A size below 0 stands for the preset's own.
  static bool InitVfxPool(GameFXPooler& pooler, const EventVFXPreset& preset, int poolSize = -1);
  /// For all presets in `AnimationEventVFXPresets/`, and for impacts.
  static void InitVfxPools(GameFXPooler& pooler, Content& content, const GlobalConfigsAsset& configs);
};

}  // namespace Zanter
