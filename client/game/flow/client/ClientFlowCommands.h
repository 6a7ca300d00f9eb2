#pragma once

namespace Zanter {

/// Adds commands to the developers' console that trigger errors.
void AddClientFlowCommands();

}  // namespace Zanter
