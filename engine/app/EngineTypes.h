#pragma once

namespace Engine {

class Types;

/// Registers all types of the engine that content files can use. App calls this automatically.
void AddEngineTypes(Types& types);

}  // namespace Engine
