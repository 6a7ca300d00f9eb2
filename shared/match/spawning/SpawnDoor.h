#pragma once
#include "shared/match/arena/BaseMapIngredient.h"

namespace Engine {
class Collider;
}

namespace Zanter {

/// Blocks all players before the match. Once the match has started, only its own team can pass.
class SpawnDoor : public BaseMapIngredient {
public:
  GameModeItemType TargetType() const override { return GameModeItemType::SpawnDoor; }
  uint8_t TeamId() const { return m_TeamId; }

  static void Describe(Schema<SpawnDoor>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnSwitched(bool isActivated) override;
  void OnMatchStarted();
  void LetTeamPass();

  uint8_t m_TeamId = 0;
  Event<> m_OnMatchStart;
  Ref<Collider> m_Collider;  // component of the same node
};

}  // namespace Zanter
