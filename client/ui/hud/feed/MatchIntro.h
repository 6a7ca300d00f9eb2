#pragma once
#include "client/game/audio/core/SoundEvent.h"
#include "client/game/match/legacy/PlayerInfo.h"
#include "client/ui/hud/root/UIHUDWidget.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/drawing/Image.h"
#include "shared/ui_toolkit/localization/LocalizedText.h"

namespace Zanter {

class PlayerInfo;

/// Card above a player's head while they enter the arena.
class UiPanelHudIntroCard : public UIBehaviour, public IIntroCard {
public:
  /// The avatar is loaded later, and only if the profile id isn't empty.
  void Initialize(std::string_view playerName, int32_t nbFans, std::string_view profileId) override;
  static void Describe(Schema<UiPanelHudIntroCard>& schema);

private:
  Ref<Label> m_txtPlayerName;
  Ref<LocalizedUIText> m_txtFans;
  Ref<Image> m_imgAvatar;
};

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

/// Marks where a template shows the countdown to the start of the match. Bound elements of the HUD do the counting.
class StartMatchCountdown : public UIBehaviour {
public:
  void SetTeamColor() {}

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
};

/// Shows the countdown to a new ball, and a final word when it reaches zero.
class NewBallCountdown : public UIHUDWidget {
public:
  void NewBallCountdownTimer(int32_t count);
  static void Describe(Schema<NewBallCountdown>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void FadeOut() { m_animator->Set("FadeBallCountdown", 1); }

  std::string m_finalWord;
  Ref<Animator> m_animator;
  Ref<Label> m_ballCountdownText;
  Colour m_defaultColor = Colour::Clear;
};

}  // namespace Zanter
