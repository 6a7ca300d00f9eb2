#pragma once
#include <string_view>

namespace Engine {

/// Returns the source of a shader that is part of the engine (see engine/render/shaders). Empty if not found.
std::string_view FindBuiltInShader(std::string_view name);

}  // namespace Engine
