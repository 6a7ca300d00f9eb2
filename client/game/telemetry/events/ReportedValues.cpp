#include "client/game/telemetry/events/ReportedValues.h"

#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/online/config/GeolocationModule.h"
#include "client/game/online/matchmaking/MatchmakingModule.h"
#include "client/game/startup/boot/Main.h"

namespace Zanter {

bool ReportedValues::HasAllManagers() const {
  const Main* main = m_online.Context().m_world.Get<Main>();
  return main && main->IsInitialized();
}

std::string ReportedValues::ConnectionType() const {
  return HasAllManagers() ? Get<ZanterNetworkManager>().GetConnectionType() : "";
}
std::string_view ReportedValues::MatchId() const {
  return HasAllManagers() ? Get<ZanterNetworkManager>().m_SessionId : std::string_view();
}
std::string ReportedValues::DataCenter() const {
  return m_online.GeolocationModule() ? GeolocationModule::Location() : "";
}

std::string_view ReportedValues::Playlist() const {
  const MatchmakingModule* matchmaking = m_online.MatchmakingModule();
  if (!matchmaking || !matchmaking->LastMatchmakingOptions()) return {};
  return matchmaking->LastMatchmakingOptions()->m_PlaylistId;
}

std::string_view ReportedValues::MatchmakingId() const {
  const MatchmakingModule* matchmaking = m_online.MatchmakingModule();
  return matchmaking ? matchmaking->LastIdempotencyId() : std::string_view();
}

}  // namespace Zanter
