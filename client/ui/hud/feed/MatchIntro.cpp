#include "client/ui/hud/feed/MatchIntro.h"

#include "base/utils/Utils.h"
#include "client/game/ui_toolkit/graphics/WebPictures.h"

namespace Zanter {

void UiPanelHudIntroCard::Describe(Schema<UiPanelHudIntroCard>& schema) {
  using T = UiPanelHudIntroCard;
  schema.Fields<&T::m_txtPlayerName, &T::m_txtFans, &T::m_imgAvatar>();
}

void UiPanelHudIntroCard::Initialize(std::string_view playerName, int32_t nbFans, std::string_view profileId) {
  constexpr int32_t FansLine = 815;
  ShowName(*m_txtPlayerName, playerName);
  m_txtFans->UpdateLocalization(FansLine, std::to_string(nbFans));
  Run(DownloadAndApplyImage(AvatarUrlOf(profileId), m_imgAvatar));
}

// UiPlayerEntrance

void UiPlayerEntrance::Describe(Schema<UiPlayerEntrance>& schema) {
  using T = UiPlayerEntrance;
  schema.Fields<&T::m_animator, &T::m_txtPlayerName, &T::m_txtFansValue, &T::m_inSound, &T::m_outSound>();
  schema.Calls<&T::OnOutAnimComplete>();
}

void UiPlayerEntrance::Initialize(const Ref<Node>& player, float lifetime) {
  const Ref<PlayerInfo> info = Utils::GetPlayerInfo(player);
  if (!info) return;
  ShowName(*m_txtPlayerName, info->PlayerSpawnInfo().m_name);
  m_txtFansValue->SetText("NO FANS");
  SetTeam(info->PlayerSpawnInfo().m_team);
  After(lifetime, Bind<&UiPlayerEntrance::Leave>(this));
  m_inSound.Play();
}

void UiPlayerEntrance::Leave() {
  m_animator->Set(ANIM_PARAM_PLAY, 1);
  m_outSound.Play();
}

void UiPlayerEntrance::SetTeam(uint8_t teamID) {
  m_teamID = teamID;
  if (m_animator) m_animator->Set(ANIM_PARAM_TEAM, teamID);
}

void UiPlayerEntrance::WhenEnabled() {
  UIBehaviour::WhenEnabled();
  SetTeam(m_teamID);
}

// NewBallCountdown

void NewBallCountdown::Describe(Schema<NewBallCountdown>& schema) {
  using T = NewBallCountdown;
  schema.Fields<&T::m_finalWord, &T::m_animator, &T::m_ballCountdownText>();
}

void NewBallCountdown::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  m_defaultColor = std::exchange(m_ballCountdownText->m_tint, Colour::Clear);
  Listen<&NewBallCountdown::NewBallCountdownTimer>(Gameplay::CountdownNewBallChanged);
}

void NewBallCountdown::NewBallCountdownTimer(int32_t count) {
  m_animator->Set("NewBallCountdown", 1);
  m_ballCountdownText->m_tint = m_defaultColor;
  m_ballCountdownText->SetText(count > 0 ? std::to_string(count) : m_finalWord);
  if (count <= 0) After(1, Bind<&NewBallCountdown::FadeOut>(this));
}

}  // namespace Zanter
