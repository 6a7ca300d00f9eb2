#pragma once

namespace Engine {

class Types;

/// Registers everything in the engine that content files may name. An App does it by itself.
void AddEngineTypes(Types& types);

}  // namespace Engine
