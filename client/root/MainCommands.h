#pragma once

namespace Zanter {

/// The developer console's commands for the client as a whole.
void AddMainCommands();

}  // namespace Zanter
