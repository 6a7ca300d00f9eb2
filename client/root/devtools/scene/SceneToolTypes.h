#pragma once

namespace Engine {
class Types;
}

namespace Zanter {

/// Registers the classes of the developer tools in scenes, and of their screens.
void AddSceneToolTypes(Engine::Types& types);

}  // namespace Zanter
