/*
 * Loads the game options and applies them at the start, which needs Main::Instance to exist
 * already.
 */
#include "client/flow/ClientFlow.h"

#include "client/startup/boot/DataManager.h"
#include "client/startup/boot/Main.h"

namespace Zanter {

void ClientFlow::Initialize() { Main::Instance->DataManager().m_gameOptionsConfig.LoadAndApply(); }

}  // namespace Zanter
