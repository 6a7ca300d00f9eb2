#pragma once
#include "client/game/audio/presets/SoundSets.h"
#include "client/game/match/arena/BaseMapIngredient.h"
#include "engine/event/Event.h"

namespace Engine {
class Collider;
class Drawable;
}  // namespace Engine

namespace Zanter {

/// Keeps everybody in before the match, and the other teams out afterwards: its own team skates through it then.
class SpawnDoor : public BaseMapIngredient {
public:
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
  Ref<SpawnDoorSoundSet> m_SoundSet;
  // On the same node
  Ref<Collider> m_Collider;
  Ref<SoundEmitter> m_Emitter;
};

}  // namespace Zanter
