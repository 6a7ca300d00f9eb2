/*
 * Reads the local player's id from the player module, and falls back to an empty one without a
 * manager, a module or an initialized profile.
 */
#include "client/ui/flow/social/UIControllerLeaderBoard.h"

#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerModule.h"

namespace Zanter {

std::string UIControllerLeaderBoard::GetCurrentPlayerProfileId() const {
  const PlayerModule* player = OnlineManager::Current() ? OnlineManager::Current()->PlayerModule() : nullptr;
  return player && player->Profile().m_Initialized ? player->Profile().m_ProfileID : "";
}

}  // namespace Zanter
