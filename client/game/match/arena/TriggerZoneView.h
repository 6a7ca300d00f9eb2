#pragma once
#include "base/core/ZanterBehaviour.h"
#include "client/game/audio/presets/SoundSets.h"

namespace Zanter {

class TriggerZone;

/// Plays what is heard of a trigger zone, such as a pickup. Zone and sound emitter stand on the same node; the emitter
/// comes first and the zone last, so that it is heard from the beginning.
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
