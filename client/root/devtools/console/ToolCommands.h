#pragma once

namespace Zanter {

/// Registers the console's own commands, and the commands of the other developer tools.
void AddToolCommands();

}  // namespace Zanter
