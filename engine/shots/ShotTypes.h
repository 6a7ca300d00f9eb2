#pragma once

namespace Engine {

class Types;

/// All classes of this folder that files may name.
void AddShotTypes(Types& types);

}  // namespace Engine
