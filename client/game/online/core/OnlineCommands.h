#pragma once

namespace Zanter {

/// Adds developer console commands that show what the client has received from the online services.
void AddOnlineCommands();

}  // namespace Zanter
