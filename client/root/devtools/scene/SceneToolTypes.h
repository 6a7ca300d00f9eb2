#pragma once

namespace Engine {
class Types;
}

namespace Zanter {

/// What developers put into scenes, and their screens.
void AddSceneToolTypes(Engine::Types& types);

}  // namespace Zanter
