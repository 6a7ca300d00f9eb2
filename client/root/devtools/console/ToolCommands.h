#pragma once

namespace Zanter {

/// The console's own commands, and those that work the other tools.
void AddToolCommands();

}  // namespace Zanter
