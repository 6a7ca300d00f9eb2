/*
 * Derives a port number from the process id, and sets up the transport's log when the manager is
 * initialized.
 */
#include "client/netcode/ZanterNetworkManager.h"

#include "client/startup/logging/TransportLogBridge.h"

#include <unistd.h>

namespace Zanter {

// Gives 7700 to 7799: process 12345 gets 45 + 7700 = 7745. Processes whose ids differ by a
// multiple of 100 get the same number.
int32_t ZanterNetworkManager::PortId() { return getpid() % 100 + 7700; }

void ZanterNetworkManager::Initialize() { TransportLogBridge::Initialize(); }

}  // namespace Zanter
