#include "client/ui/hud/feed/UiPlayerEntrance.h"

#include "base/utils/Utils.h"
#include "client/ui/hud/root/UIHUDWidget.h"

namespace Zanter {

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

}  // namespace Zanter
