#pragma once

namespace Zanter {

/// The developer console's commands that try out errors.
void AddClientFlowCommands();

}  // namespace Zanter
