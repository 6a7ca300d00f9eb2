#pragma once
#include "base/core/ZanterBehaviour.h"
#include "client/game/audio/presets/SoundSets.h"

#include <vector>

namespace Engine {
class Drawable;
}

namespace Zanter {

class SpawnDoor;

/// Shows the spawn door on the same node in the colours of its team and plays its sounds. The node also needs a sound
/// emitter.
class SpawnDoorView : public ZanterBehaviour {
public:
  static void Describe(Schema<SpawnDoorView>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void OnSwitched(bool isActivated);
  void OnWarmupStarted();
  void OnMatchStarted();
  void ShowTeamColors();
  void Play(SoundEvent SpawnDoorSoundSet::*sound) const;

  std::vector<Ref<Drawable>> m_Renderers, m_RenderersWithSecondaryColor;
  Ref<SpawnDoorSoundSet> m_SoundSet;
  Ref<SoundEmitter> m_Emitter;
  Ref<SpawnDoor> m_door;
};

}  // namespace Zanter
