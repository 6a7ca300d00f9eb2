#pragma once

namespace Zanter {

/// Registers the developer console's general commands for the client.
void AddMainCommands();

}  // namespace Zanter
