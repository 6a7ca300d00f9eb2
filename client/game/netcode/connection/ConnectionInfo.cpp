#include "client/game/netcode/connection/ConnectionInfo.h"

#include "base/settings/Settings.h"

namespace Zanter {

ConnectionInfo::ConnectionInfo(std::unique_ptr<BaseCryptographySystem> cryptoSystem)
    : m_cryptoSystem(std::move(cryptoSystem)),
      m_AveragePingInMillis(Settings::Online::PingRollingAverageWindowSize.Value()) {}

}  // namespace Zanter
