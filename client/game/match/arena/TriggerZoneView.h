#pragma once
#include "base/core/ZanterBehaviour.h"
#include "client/game/audio/presets/SoundSets.h"

namespace Zanter {

class TriggerZone;

/// Plays the sounds of a trigger zone, such as a pickup. The zone and the sound emitter are components of the same
/// node. The emitter must come before this component and the zone after it, so that the zone's first activation is
/// heard.
class TriggerZoneView : public ZanterBehaviour {
public:
  static void Describe(Schema<TriggerZoneView>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void OnSwitched(bool isActivated);

  Ref<TriggerZoneSoundSet> m_SoundSet;
  Ref<SoundEmitter> m_SoundEmitter;
  Ref<TriggerZone> m_zone;
};

}  // namespace Zanter
