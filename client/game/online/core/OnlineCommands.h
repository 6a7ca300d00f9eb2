#pragma once

namespace Zanter {

/// The developer console's commands for what the online services say.
void AddOnlineCommands();

}  // namespace Zanter
