#include "client/game/online/profile/PlayerAuthentication.h"

#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/core/OnlineUtils.h"
#include "client/game/online/profile/PlayerModule.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "shared/netcode/messages/session/ClientAuthenticationMessageData.h"

namespace Zanter {

void FillAuthentication(ClientAuthenticationMessageData& message) {
  message.m_qorserviceProfileID = OnlineUtils::ProfileId();
  const OnlineManager& online = *OnlineManager::Current();
  if (PlayerSlotModule* slots = online.PlayerSlotModule()) {
    message.m_matchesPlayed = int32_t(slots->Stats().MatchesPlayed());
  }
  if (const PlayerModule* player = online.PlayerModule()) message.m_playerCustom = player->Profile().m_Custom;
}

}  // namespace Zanter
