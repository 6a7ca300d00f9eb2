#include "client/game/online/profile/PlayerIntroduction.h"

#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/core/OnlineUtils.h"
#include "client/game/online/profile/PlayerModule.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "shared/netcode/messages/session/ClientAuthenticationMessageData.h"

namespace Zanter {

void IntroducePlayer(ClientAuthenticationMessageData& introduction) {
  introduction.m_qorserviceProfileID = OnlineUtils::ProfileId();
  const OnlineManager& online = *OnlineManager::Current();
  if (PlayerSlotModule* slots = online.PlayerSlotModule()) {
    introduction.m_matchesPlayed = int32_t(slots->Stats().MatchesPlayed());
  }
  if (const PlayerModule* player = online.PlayerModule()) introduction.m_playerCustom = player->Profile().m_Custom;
}

}  // namespace Zanter
