#pragma once
#include "client/game/audio/core/SoundEvent.h"
#include "client/game/match/legacy/PlayerInfo.h"
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/animation/Animator.h"

namespace Engine {
class Label;
}

namespace Zanter {

class PlayerInfo;

/// Banner that presents one player and destroys itself after its lifetime.
class UiPlayerEntrance : public UIBehaviour {
public:
  static constexpr const char *ANIM_PARAM_PLAY = "Play", *ANIM_PARAM_TEAM = "Team";

  /// Does nothing if the node isn't a legacy player. The lifetime is in seconds.
  void Initialize(const Ref<Node>& player, float lifetime);
  void SetTeam(uint8_t teamID);
  /// Does nothing: the banner has no portrait.
  void SetPlayerPortrait(const PlayerInfo&) {}
  void OnOutAnimComplete() { Destroy(GetNode()); }
  static void Describe(Schema<UiPlayerEntrance>& schema);

private:
  void WhenEnabled() override;
  void Leave();

  Ref<Animator> m_animator;
  Ref<Label> m_txtPlayerName, m_txtFansValue;
  Tessaryn::Sound::SoundEvent m_inSound, m_outSound;
  uint8_t m_teamID = 0;
};

}  // namespace Zanter
