#pragma once
#include "client/audio/core/SoundEvent.h"
#include "client/match/arena/BaseMapIngredient.h"
#include "engine/event/Event.h"

namespace Engine {
class Collider;
class Drawable;
}  // namespace Engine

namespace Zanter {

/// Keeps everybody in before the match, and the other teams out afterwards: its own team skates through it then.
class SpawnDoor : public BaseMapIngredient {
public:
  /// What is heard of it, from its own place.
  struct SpawnDoorSoundSet {
    Tessaryn::Sound::SoundEvent m_DoorIdle;
    Tessaryn::Sound::SoundEvent m_DoorUnlocked;  // for its own team only
    static void Describe(Schema<SpawnDoorSoundSet>& schema);
  };

  GameModeItemType TargetType() const override { return GameModeItemType::SpawnDoor; }
  uint8_t TeamId() const { return m_TeamId; }
  void Activate() override;
  void Deactivate() override;

  static void Describe(Schema<SpawnDoor>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void OnWarmupStarted();
  void OnMatchStarted();
  void ShowTeamColors();
  void LetTeamPass();

  uint8_t m_TeamId = 0;
  Event<> m_OnMatchStart;
  std::vector<Ref<Drawable>> m_Renderers, m_RenderersWithSecondaryColor;
  SpawnDoorSoundSet m_SoundSet;
  // On the same node
  Ref<Collider> m_Collider;
  Ref<Tessaryn::Sound::SoundEmitter> m_Emitter;
};

}  // namespace Zanter
