#pragma once
#include <string_view>

namespace Engine {

/// The shaders that come with the engine, which lie in engine/render/shaders. Empty when there is none of that name.
std::string_view FindOwnShader(std::string_view name);

}  // namespace Engine
